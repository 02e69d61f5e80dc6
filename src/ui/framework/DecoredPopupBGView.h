#pragma once

#include "engine/core/Math.h"
#include "ui/framework/ViewOf.h"

class Graphic;

/// The tint of a DecoredPopupBGView, such as "#88513B".
struct PopupBGColorData {
    std::string hexColor;
};

/// A patterned background. Each screen chooses its colour:
///
///     .background = {"DecoredPopupBG", BGType::Prefab, PopupBGColorData{"#3A5962"}}
class DecoredPopupBGView : public ViewOf<PopupBGColorData> {
public:
    void SetData(const PopupBGColorData& data);

    /// Returns transparent black if the text isn't a colour.
    static Color ParseColor(const std::string& hexColor);

protected:
    void OnBeforeShow(const PopupBGColorData& tint) override;

private:
    friend Reflection;
    Ref<Graphic> background;
};
