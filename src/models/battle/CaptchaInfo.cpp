/*
 * Reads a captcha's two images and the remaining attempts from the server's answer.
 */
#include "models/battle/CaptchaInfo.h"

#include "app/util/JsonUtil.h"

CaptchaInfo CaptchaInfo::FromJson(const Json& answer) {
    return {JsonUtil::GetString(answer, "block"), JsonUtil::GetString(answer, "puzzle"),
            JsonUtil::GetInt(answer, "remaining_times", -1)};
}
