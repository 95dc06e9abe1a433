/*
 * Plays taps on a small graph and compares its nodes, links and way as strings, so order counts
 * too. The cases start from a ring of two nodes or from that ring with A opened. The graph
 * functions return new graphs, which lets the cases share these two.
 */
import { expect, it } from 'vitest'
import { categories, graphNode, nodeKinds, type GraphNode } from '@/store/board/graphNode'
import { findNode, graphAround, grown, isExpanded, joined, selected, type Graph } from './graph'

const nodeOf = (name: string): GraphNode =>
  graphNode({ id: name, name }, nodeKinds.course, categories.content)
const namesOf = ({ nodes }: Graph): string => nodes.map(({ name }) => name).join(' ')
/**
 * Source and target are run together, so "meA" is the link from the learner "me" to A.
 */
const linksOf = ({ links }: Graph): string => links.map(({ source, target }) => source + target).join(' ')

/** Selects a node, and lets it grow these unless it has grown some before. */
function tap(graph: Graph, name: string, ...children: string[]): Graph {
  // The name must be in the graph already; there is no fallback for an unknown one.
  const node = findNode(graph, name)!
  const pruned = selected(graph, node)
  // This asks the graph as it was before the tap. Selecting has already removed the node's
  // children and links, so the pruned graph would never count as expanded, and a second tap would
  // grow them again instead of folding them.
  return isExpanded(graph, name) ? pruned : grown(pruned, node, children.map(nodeOf))
}

const ring = graphAround('me', ['A', 'B'].map(nodeOf))
const opened = tap(ring, 'A', 'a', 'b')

it.each([
  { tells: 'a node grows its children', graph: opened, nodes: 'A B a b', links: 'meA meB Aa Ab', way: 'A' },
  { tells: 'a second tap folds them', graph: tap(opened, 'A'), nodes: 'A B', links: 'meA meB', way: 'A' },
  {
    tells: 'a third one opens them again',
    graph: tap(tap(opened, 'A'), 'A', 'a', 'b'),
    nodes: 'A B a b',
    links: 'meA meB Aa Ab',
    way: 'A',
  },
  {
    tells: 'another branch folds the first',
    graph: tap(opened, 'B', 'c'),
    nodes: 'A B c',
    links: 'meA meB Bc',
    way: 'B',
  },
  {
    tells: 'a sibling gets a link, the learner and the way back none',
    graph: tap(opened, 'a', 'b', 'A', 'me', 'c'),
    nodes: 'A B a b c',
    links: 'meA meB Aa Ab ac ab',
    way: 'A a',
  },
  {
    tells: 'what is asked for twice grows once',
    graph: grown(opened, findNode(opened, 'A')!, ['a', 'b', 'c'].map(nodeOf)),
    nodes: 'A B a b c',
    links: 'meA meB Aa Ab Ac',
    way: 'A',
  },
  {
    tells: 'what is late joins the ring',
    graph: joined(opened, ['A', 'C', 'B'].map(nodeOf)),
    nodes: 'A B a b C',
    links: 'meA meB Aa Ab meC',
    way: 'A',
  },
])('$tells', ({ graph, nodes, links, way }) => {
  // Fresh children are linked before known ones: tapping a with b and c gives "ac ab", though b
  // was named first.
  expect(namesOf(graph)).toBe(nodes)
  expect(linksOf(graph)).toBe(links)
  expect(graph.parentIds.join(' ')).toBe(way)
})
