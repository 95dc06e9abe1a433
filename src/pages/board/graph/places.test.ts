/*
 * Measures whole graphs instead of comparing coordinates: every node becomes a box, and boxes must
 * neither leave the screen nor cover each other. Each set of children grows out of each node of
 * rings of two to six, and a second generation out of one of those children. The layout is
 * simulated by forces, so exact places are no promise, but these two rules are.
 */
import { expect, it } from 'vitest'
import { nodeKinds, type GraphNode, type NodeKind } from '@/store/board/graphNode'
import { findNode, graphAround, grown, type Graph } from './graph'
import { roomOf } from './look'
import { growsUp } from './places'

let nodes = 0
/**
 * Names have to differ across all calls, since `findNode` looks a node up by its name; hence the
 * counter outside.
 */
const many = (count: number, disType: NodeKind, showName = '十个字的课程名称真好', more = {}): GraphNode[] =>
  Array.from({ length: count }, () => {
    const name = `node-${(nodes += 1)}`
    return { name, originalName: showName, showName, category: 0, disType, ...more }
  })

const { course, person, lectuer, post, content } = nodeKinds
const told = { isRequired: 1, finishStatus: 1 }

/** Edges on the screen. */
const boxesOf = ({ nodes }: Graph) =>
  nodes.map((node) => {
    const { aside, near, far } = roomOf(node)
    // A node above the learner has its far side on top: at y = -150 its box runs from -150 - far
    // to -150 + near.
    const [above, below] = growsUp(node) ? [far, near] : [near, far]
    const { x, y, name } = node
    return { name, left: x - aside, right: x + aside, top: y - above, bottom: y + below }
  })

it.each([
  { grows: '7 courses with their states', children: many(7, course, undefined, told) },
  { grows: '7 people', children: many(7, person, '王小明') },
  { grows: '3 lecturers and 7 courses', children: [...many(3, lectuer, '周启明'), ...many(7, course)] },
  {
    grows: '20 posts and 7 courses',
    children: [...many(20, post, '店长'), ...many(7, course, undefined, told)],
  },
])('$grows stand beside each other within the screen, two levels deep, around every node', ({ children }) => {
  for (const ringSize of [2, 3, 4, 5, 6]) {
    const ring = graphAround('learner', many(ringSize, content, '学习内容'))
    for (const { name } of ring.nodes) {
      const first = grown(ring, findNode(ring, name)!, children)
      // Counts on the ring's nodes standing first, so that index `ringSize` is the first child
      // just grown.
      const second = grown(first, first.nodes[ringSize]!, many(7, course, undefined, told))
      // Growing may only append: what already stands must not move.
      expect(second.nodes.slice(0, first.nodes.length)).toEqual(first.nodes)

      const boxes = boxesOf(second)
      for (const [at, one] of boxes.entries()) {
        // x is 0 at the learner, so one comparison covers both sides of a 375 px screen.
        expect(Math.max(-one.left, one.right)).toBeLessThanOrEqual(187.5)
        // Later boxes only, so each pair is compared once. Up to 1 px of overlap is let pass.
        const covered = boxes
          .slice(at + 1)
          .filter(
            (other) =>
              Math.min(one.right, other.right) - Math.max(one.left, other.left) > 1 &&
              Math.min(one.bottom, other.bottom) - Math.max(one.top, other.top) > 1,
          )
        expect(covered, JSON.stringify({ one, ringSize })).toEqual([])
      }
    }
  }
})
