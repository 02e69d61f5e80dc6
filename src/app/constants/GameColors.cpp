#include "app/constants/GameColors.h"

#include "app/util/FormatUtil.h"
#include "engine/core/Reflect.h"

namespace GameColors {

Color GetColor(CharacterClass one) {
    return FromHex(NameOf(one));
}

Color FromHex(std::string_view text) {
    return FormatUtil::ParseHtmlColor(text);
}

} // namespace GameColors
