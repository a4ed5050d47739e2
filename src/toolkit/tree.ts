/** Builds trees from the server's flat lists, and handles the choices in them. */
export type Node<Row> = Row & { children?: Node<Row>[] }

interface Shape<Row> {
  key: keyof Row
  parent: keyof Row
  /** Whether a row is a root. By default, a row is a root if its parent is not in the list. */
  isRoot?: (row: Row) => boolean
}

export function treeOf<Row extends object>(rows: readonly Row[], { key, parent, isRoot }: Shape<Row>): Node<Row>[] {
  const nodes = new Map(rows.map((row) => [row[key], { ...row } as Node<Row>]))
  const roots: Node<Row>[] = []
  for (const node of nodes.values()) {
    const above = nodes.get(node[parent])
    if (isRoot ? isRoot(node) : !above) roots.push(node)
    else if (above) (above.children ??= []).push(node)
  }
  return roots
}

/** The rows below `top`, at any depth. In the list, each row must stand after its parent. */
export function below<Row extends object>(rows: readonly Row[], top: unknown, { key, parent }: Shape<Row>): Row[] {
  const parents = new Set([top])
  return rows.filter((row) => parents.has(row[parent]) && parents.add(row[key]))
}

// ---- Several choices in one tree of dictionary items

interface DictNode {
  value: string
  children?: DictNode[]
}
/** A chosen node with its ancestors, the topmost first. */
export type Choice = DictNode & { path: DictNode[] }

const plain = (node: DictNode): DictNode => ({ ...node, children: undefined })
const descendants = ({ children = [] }: DictNode): DictNode[] => children.flatMap((child) => [child, ...descendants(child)])
const leaves = (node: DictNode, path: DictNode[]): Choice[] =>
  node.children?.length ? node.children.flatMap((child) => leaves(child, [...path, plain(node)])) : [{ ...node, path }]
const has = (chosen: Choice[], { value }: DictNode) => chosen.some((one) => one.value === value)

/** Whether items below a node are chosen. The result is "all" if there are as many chosen items as leaves. */
export function mark(node: DictNode, chosen: Choice[]): 'all' | 'some' | 'none' {
  const count = descendants(node).filter((one) => has(chosen, one)).length
  if (!count) return 'none'
  return count === leaves(node, []).length ? 'all' : 'some'
}

/** The choices after a tap on a node. If `strict` is true, a tap on an inner node also changes the choice of its leaves. */
export function toggle(chosen: Choice[], node: DictNode, path: DictNode[], strict = false): Choice[] {
  const own = { ...node, path: path.map(plain) }
  const beneath = strict && node.children?.length ? leaves(node, own.path) : []
  const others = chosen.filter((one) => one.value !== node.value && !has(beneath, one))
  if (has(chosen, node)) return others
  return mark(node, chosen) === 'none' ? [...others, ...beneath, own] : [...others, own]
}

/** The ancestors of a node and the node itself. If the node is not in the tree, the result is empty. */
export function pathTo<N extends DictNode & { children?: N[] }>(nodes: N[], value: string): N[] {
  for (const node of nodes) {
    const rest = node.value === value ? [] : pathTo(node.children ?? [], value)
    if (rest.length || node.value === value) return [node, ...rest]
  }
  return []
}
