#pragma once

#include "engine/ui/Alignment.h"
#include "ui/framework/TooltipCardView.h"

#include <functional>
#include <vector>

class CanvasGroup;
class TooltipItemView;
class TooltipSource;

/// The panel that shows the tooltip of the object under the pointer: lines of text, and perhaps a row of
/// cards. It is above all views, follows the object, and never sticks out of the screen. See TooltipSource.
class TooltipView : public Component {
public:
    using Tooltips = std::function<std::vector<std::string>(const TooltipSource&)>;
    using Cards = std::function<std::vector<TooltipCardInfo>(const TooltipSource&)>;

    /// Returns the first one in the scene, or null.
    static TooltipView* GetInstance();
    // Set the functions that provide the contents of tooltips. Do nothing if the scene has no TooltipView.
    static void SetTooltipFunction(Tooltips function);
    static void SetCardFunction(Cards function);

    /// Shows the source's tooltip in place of the current one.
    void ShowTooltip(TooltipSource& source);
    void HideTooltip();
    const TooltipSource* GetCurrentSource() const { return currentSource; }

    /// Updates the layouts after a moment, for contents that change by themselves.
    void RebuildLayout();

    bool tweenAlpha = true; ///< whether it fades in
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
    /// Places the piece so that its `pivot` is at this screen pixel. A piece that would stick out is moved
    /// back onto the screen.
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
