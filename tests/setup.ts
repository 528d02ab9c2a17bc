import { httpInterceptors } from '@/utils/request'

httpInterceptors()
