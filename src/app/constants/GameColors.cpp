/*
 * Turns text into colours with FormatUtil's parser. A class is looked up by the name of its enum
 * value, so `beast` is parsed as the text "beast".
 */
#include "app/constants/GameColors.h"

#include "app/util/FormatUtil.h"
#include "engine/core/Reflect.h"

namespace GameColors {

Color GetColor(CharacterClass characterClass) {
    return FromHex(NameOf(characterClass));
}

Color FromHex(std::string_view text) {
    return FormatUtil::ParseHtmlColor(text);
}

} // namespace GameColors
