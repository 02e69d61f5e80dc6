#include "app/constants/GameColors.h"

#include "engine/core/Colors.h"
#include "engine/core/Reflect.h"

namespace GameColors {

Color GetColor(CharacterClass one) {
    return FromHex(NameOf(one));
}

Color FromHex(std::string_view text) {
    Color color = {0, 0, 0, 0};
    Colors::Read(text, color);
    return color;
}

} // namespace GameColors
