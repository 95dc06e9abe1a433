/*
 * Supplies the wording for nominating people, with one set of keys for both languages. The keys
 * are looked up exactly as they are spelled here, so renaming one means changing both halves and
 * the code that reads it.
 */
import { defineTexts } from '@/commons/texts'

/** A department puts colleagues forward for a class. */
export const nominationStrings = defineTexts({
  zh: {
    report: '提报',
    details: '查看详情',
    nothing: '暂无',
    secton: '实施部门',
    belongTo: '归属部门',
    categroy: '班级类别',
    period: '培训周期',
    place: '培训地址',
    add: '添加学员',
    newPerson: '提报人员',
    remove: '移除',
    deleteSuc: '删除成功',
    nobody: '还没有提报人员',

    searchName: '搜索名称',
    // The count goes in unchanged, and nobody chosen still gives a complete label: 添加（已选择 0人）.
    addNew: (count: number): string => `添加（已选择 ${count}人）`,
    noTeams: '下级部门没有加载出来',
    addSuc: '添加成功',
    formalMember: '已是该班级正式成员',
  },
  en: {
    report: 'Nomination',
    details: 'Details',
    nothing: 'None',
    secton: 'Held by',
    belongTo: 'Department',
    categroy: 'Category',
    period: 'Dates',
    place: 'Place',
    add: 'Add people',
    newPerson: 'Nominated',
    remove: 'Remove',
    deleteSuc: 'Delete successfully',
    nobody: 'Nobody has been nominated yet.',

    searchName: 'Search by name',
    addNew: (count) => `Add (${count} chosen)`,
    noTeams: 'The teams below couldn’t be loaded.',
    addSuc: 'Added successfully',
    formalMember: 'Already a full member of the class',
  },
})
