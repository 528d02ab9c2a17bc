import { reactive } from 'vue'
import { device } from '@/platform/device'
import {
  askPermission,
  explanation,
  openAppSettings,
  type Permission,
  type PermissionAnswer,
} from '@/platform/permission'
import { $prompt } from './prompt'

const storage = {
  title: '存储空间/照片权限说明',
  content:
    '便于您使用该功能上传您的照片/图片/视频及用于更换头像、发布评论/分享、下载、与客服沟通等场景中读取和写入相册和文件内容。',
}

/** The reason that the user reads for each permission. */
export const mapping: Record<Permission, { title: string; content: string }> = {
  WRITE_EXTERNAL_STORAGE: storage,
  READ_EXTERNAL_STORAGE: storage,
  CALL_PHONE: {
    title: '拨打/管理电话权限说明',
    content: '便于您使用该功能联系我们或者我们与您联系等场景',
  },
  ACCESS_FINE_LOCATION: {
    title: '位置权限说明',
    content: '便于您使用该功能定位您的位置用户发帖、新建家族',
  },
  CAMERA: {
    title: '相机权限说明',
    content: '便于您使用该功能拍摄您的照片用于更换头像、发布评论/分享、扫码等场景',
  },
}

/** Set once a permission needs no explanation any more in this run: it was granted, or refused for good. */
export const explained = reactive<Record<Permission, boolean>>({
  WRITE_EXTERNAL_STORAGE: false,
  READ_EXTERNAL_STORAGE: false,
  CALL_PHONE: false,
  ACCESS_FINE_LOCATION: false,
  CAMERA: false,
})

async function requestAndroidPermissions(name: Permission): Promise<PermissionAnswer> {
  if (!explained[name]) explanation.value = mapping[name]
  let answer: PermissionAnswer
  try {
    answer = await askPermission(name)
  } catch (error) {
    console.error('permission', name, error)
    answer = -1
  } finally {
    explanation.value = null
  }
  explained[name] = answer !== 0
  if (answer === -1)
    void $prompt
      .modal({ content: '操作权限已被拒绝，请手动前往设置', confirmText: '立即设置', showCancel: true })
      .then(({ confirm }) => confirm && openAppSettings())
  return answer
}

/** Asks for what a phone lets an app do only with the user's consent. Go on when the answer is 1; the user has been told otherwise. */
export const requestPermissions = async (name: Permission): Promise<PermissionAnswer> =>
  device.isIos ? 1 : requestAndroidPermissions(name)
