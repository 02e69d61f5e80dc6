/*
 * Lists the chat settings for reflection, so that the remote configuration can set them by name. A
 * field that isn't listed here would keep its built-in value.
 */
#include "store/config/ChatConfig.h"

#include "engine/core/Reflect.h"

REFLECT(ChatConfig) {
    FIELDS(messageLimit, pageSize, preloadBefore, buttonGoDownNumber, fakeServer, featureReply, featurePin,
           featureSave, featureLastSeen, featureMute, featureTag, linkClickable, selectTagByKeys,
           maxTagSuggestions, debugIndex, hashNameColor, richText, inputRichText, removeAllHtmlTags,
           localTime, toastConnection, toastNewMessage, showAllStickers, colorLink, colorTag, muteRoles);
}
