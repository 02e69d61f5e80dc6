#pragma once

#include "engine/core/Component.h"
#include "engine/core/Math.h"
#include "engine/ui/PointerEvents.h"

#include <memory>
#include <string>
#include <vector>

class CardLayout;
struct AbilityCardInfo;
struct ICardInfo;

enum class CardSkinSize { Normal, Small, Count };

/// The faces of a card, in the order of its `layoutLayers`.
enum class CardLayoutKind {
    AbilityNormal,
    AbilitySmall,
    ActionItemNormal,
    ActionItemSmall,
    DummyNormal,
    DummySmall,
    Count
};

/// A card on screen, wherever it is: in a hand, on its way to its target, in a list or face down. It only
/// displays what it's given, and knows no rules. To create one, call
/// UIHelper::New<CommonCard>("Components/CommonCard", parent).
///
/// The card's picture can leave its place: it follows the finger during a drag, and glides back afterwards.
/// When pressed, the card shrinks for a moment and plays a sound, unless a button handles the press.
class CommonCard : public Component, public IPotentialDrag {
public:
    static constexpr float MaxPadY = 50;

    /// Shows the card, or its back if it has no id or isn't an ability.
    void SetInfo(std::shared_ptr<const ICardInfo> card);
    /// Shows an ability with its default values, at level 1.
    void ForceAbilityInfo(const AbilityCardInfo& info);
    /// The description of an ability at this level, in the player's language.
    static std::string BuildFinalDescription(const AbilityCardInfo& info, int level);

    const std::shared_ptr<const ICardInfo>& GetCardInfo() const { return cardInfo; }
    /// Empty if there's no card.
    std::string GetCardId() const;

    // The card's size. Small cards have a different face, which appears at the next SetInfo.
    void SetSkinSize(CardSkinSize size, bool resizes);
    void ResizeByHeight(float height);
    void SetBigSize();
    /// Fits the picture to the current size of the card's rectangle.
    void DockAsHolder();

    // Whether the card is marked as one that can't be played
    bool IsDisableState() const;
    void SyncDisableState(bool isDisabled);

    // The card's picture
    RectTransform* GetRootTransform() const { return rootTransform; }
    void SetVisible(bool isVisible);

    // Movement of the picture. Positions are in pixels on the screen.
    /// Starts a drag. The picture moves quickly from its place to the finger.
    void BeginDrag(float x, float y);
    void DragTo(float x, float y);
    /// Ends the drag. The picture glides back, or is back at once if `resetsNow` is true.
    void CancelDrag(bool resetsNow);
    void AutoReturn();
    void Reset();
    /// Stops the picture where it is, whether it was following the finger or gliding back.
    void StopMoving();

    void OnPotentialDrag(const PointerEvent& event) override;

protected:
    void OnFrame() override;

private:
    friend Reflection;

    void ShowCardBack();
    /// Activates this face and deactivates all others.
    CardLayout& ActivateFace(CardLayoutKind kind);

    Vec2 ToWorld(Vec2 pixel) const;
    void FollowFinger();
    void GlideBack();

    Ref<RectTransform> rootTransform;
    std::vector<Ref<CardLayout>> layoutLayers;
    /// On cards below this height, the description would be too small to read, so it is hidden.
    float minReadableHeight = 400;

    std::shared_ptr<const ICardInfo> cardInfo;
    CardSkinSize skinSize = CardSkinSize::Normal;

    bool isDragging = false;
    /// During a drag, the finger's position in the world. While the picture glides back, the anchored
    /// position from which it started.
    Vec2 dragPos;
    float moveFactor = -1; ///< The share of the way back that is left; negative if it isn't gliding.
    float moveSpeed = 3;   ///< By how much `moveFactor` shrinks per second.
};
