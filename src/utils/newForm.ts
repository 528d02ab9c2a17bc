/** Random, and in every browser that the app runs in. */
const newKey = () => crypto.getRandomValues(new Uint32Array(4)).join('-')

/**
 * Begins a form that adds something. It gets a key among its fields, by which the server knows it when it is sent again after
 * a lost answer. The key goes with every copy of the form, so begin another one for whatever shall be added next:
 *
 *     const form = ref(newForm({ content: '' }))
 *     dataOf(await api.content.reply({ ...form.value, contentId }))
 *     form.value = newForm({ content: '' })
 */
export const newForm = <T extends object>(fields: T): T & Keyed => ({ ...fields, formKey: newKey() })

/** A form, or a record made of one, that may carry its key. */
export interface Keyed {
  formKey?: string
}
