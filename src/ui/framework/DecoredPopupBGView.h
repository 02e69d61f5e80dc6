#pragma once

#include "engine/core/Math.h"
#include "ui/framework/ViewOf.h"

class Graphic;

/// The tint of a DecoredPopupBGView, as in "#88513B".
struct PopupBGColorData {
    std::string hexColor;
};

/// The patterned background that screens bring along in a colour of their own:
///
///     .background = {"DecoredPopupBG", BGType::Prefab, PopupBGColorData{"#3A5962"}}
class DecoredPopupBGView : public ViewOf<PopupBGColorData> {
public:
    void SetData(const PopupBGColorData& data);

    /// Transparent black for a text that is no colour.
    static Color ParseColor(const std::string& hexColor);

protected:
    void OnBeforeShow(const PopupBGColorData& tint) override;

private:
    friend Reflection;
    Ref<Graphic> background;
};
