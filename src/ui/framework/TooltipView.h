#pragma once

#include "engine/ui/Alignment.h"
#include "ui/framework/TooltipCardView.h"

#include <functional>
#include <vector>

class CanvasGroup;
class TooltipItemView;
class TooltipSource;

/// The panel that shows the tip of whatever the pointer rests on: lines of text and perhaps a row of cards.
/// It lies above all views, follows its source and stays on the screen. See TooltipSource.
class TooltipView : public Component {
public:
    using Tooltips = std::function<std::vector<std::string>(const TooltipSource&)>;
    using Cards = std::function<std::vector<TooltipCardInfo>(const TooltipSource&)>;

    /// The first in the scene; none without any.
    static TooltipView* GetInstance();
    // Who knows what tips say. Nothing happens without a view.
    static void SetTooltipFunction(Tooltips function);
    static void SetCardFunction(Cards function);

    /// Takes the place of the tip that is shown.
    void ShowTooltip(TooltipSource& source);
    void HideTooltip();
    const TooltipSource* GetCurrentSource() const { return currentSource; }

    /// Makes the layouts anew, a moment after something inside has changed by itself.
    void RebuildLayout();

    bool tweenAlpha = true; ///< It fades in.
    float maxAlpha = 1;
    float padding = 2; ///< above, below and between the lines

protected:
    void OnCreated() override;
    void OnLateFrame() override;

private:
    friend Reflection;

    void ShowLines(const std::vector<std::string>& tips);
    void ShowCards(const std::vector<TooltipCardInfo>& cards);
    void Appear();
    void UpdatePosition();
    /// Puts a point of a piece on a pixel of the screen, or beside that where it would stick out.
    void Place(RectTransform& piece, Alignment pivot, Vec2 pixel, Vec2 offset = {}) const;
    Routine Rebuild(Ref<RectTransform> piece);

    static inline Ref<TooltipView> instance;

    Ref<RectTransform> content;
    Ref<TooltipItemView> tooltipItem;
    Ref<RectTransform> cardParent;
    Ref<TooltipCardView> tooltipCard;

    std::vector<Ref<TooltipItemView>> tooltips;
    std::vector<Ref<TooltipCardView>> poolCards;
    Ref<TooltipSource> currentSource;
    Ref<CanvasGroup> canvasGroup;
    Tooltips tooltipProvider;
    Cards cardProvider;
};
