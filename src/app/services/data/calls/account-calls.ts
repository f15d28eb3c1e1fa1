import type { SecurityEvent } from '../../../model/accounts';
import type { LoginReply, UserRecord } from '../../../model/user';
import { get, has, post, put } from '../call-table';

/** Accounts and the signed-in user. */
export const accountCalls = {
  postLogin: post<LoginReply>('user/authenticate_v2', { silent: true }),
  postCheckUserExist: post('user/authenticate/checkUser_exists', { silent: true }),
  postRequestSignUp: post<{ request_id: string }>('user/authenticate/request_registration', { silent: true }),
  postSignUp: post<LoginReply>('user/authenticate/registerv2', { silent: true }),
  postRequestOtp: post('user/authenticate/forgot_otp'),
  postResetPass: post('user/authenticate/reset_password'),
  postResendOTP: post('user/authenticate/resend_otp'),
  postOtpForLogin: post<{ success?: unknown }>('user/authenticate/partner_login', { silent: true }),
  postLoginByOtp: post<LoginReply>('user/authenticate/partner_login/validate', { silent: true }),
  postReSendOtpForLogin: post('user/authenticate/partner_login/resend_otp', { silent: true }),
  postCreatePassword: post('user/authenticate/partner_login_password', { silent: true }),
  postLoginTypeCheck: post<{ status?: unknown; passwordExists?: unknown }>(
    'user/authenticate/partner_login_type_check',
    { silent: true },
  ),
  verifyTrueCallerUser: post<LoginReply>('oauth/truecaller'),
  doGoogleLogin: post<LoginReply>('user/authenticate/google', { silent: true }),
  /** Unbinds the push service; the tokens stay valid. */
  postLogout: post('user/logout_v2', {}, { loader: false }),

  getUser: get<UserRecord>(() => 'users/me', { fits: has('_id', 'name') }),
  putEditProfile: put<{ status?: number }>('users/me'),
  postSendOtp: post('users/send_otp', { silent: true }),
  postUpdatePass: post<{ status?: number; err?: unknown }>('users/update_password'),
  postDeleteUser: post<{ status?: number; homesWithDevices?: unknown[] }>('users/delete_account'),
  getAuthLogs: post<{ response: SecurityEvent[] }>('users/auth_logs'),
};
