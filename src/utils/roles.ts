const names: Record<number, string> = { 1: '管理员', 3: '协管员', 4: '协作员', 7: '采丁员', 8: '成员' }

/** What somebody's role in a family is called. */
export const roleName = (value: number) => names[value] ?? '访客'
