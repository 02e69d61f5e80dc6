/*
 * Provides one shared, constant background description, built on the first call.
 */
#include "ui/framework/BGData.h"

#include "config/ViewNames.h"
#include "ui/framework/DecoredPopupBGView.h"

const BGData& bgData() {
    static const BGData data{ViewNames::Backgrounds::DecoredPopupBG, BGType::Prefab,
                             PopupBGColorData{"#3A5962"}};
    return data;
}
