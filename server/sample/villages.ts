/** The villages that samples speak of, by the code of their region. */
export const villages = {
  /** 福建省漳州市芗城区石桥镇古塘村, where the sample family comes from. */
  gutang: 350602005010,
  /** 福建省漳州市龙海区龙山镇上林村 */
  shanglin: 350604007001,
  /** 福建省漳州市南靖县东溪镇溪头村 */
  xitou: 350627004005,
}
