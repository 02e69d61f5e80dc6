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

/// The faces of a card, by their places among its layers.
enum class CardLayoutKind {
    AbilityNormal,
    AbilitySmall,
    ActionItemNormal,
    ActionItemSmall,
    DummyNormal,
    DummySmall,
    Count
};

/// A card on screen, wherever it is: in a hand, on its way to its target, in a list or face down. It shows
/// what it is told to and knows no rules. UIHelper::New<CommonCard>("Components/CommonCard", parent) makes
/// one.
///
/// Its picture can leave its place: it follows the finger while it is dragged and glides back when it is let
/// go. It gives way under the finger and is heard, whoever takes the press.
class CommonCard : public Component, public IPotentialDrag {
public:
    static constexpr float MaxPadY = 50;

    /// Without an id it is face down, as is what is no ability.
    void SetInfo(std::shared_ptr<const ICardInfo> card);
    /// An ability whoever has it, as it is on the first level.
    void ForceAbilityInfo(const AbilityCardInfo& info);
    /// What an ability says on that level, in the player's language.
    static std::string BuildFinalDescription(const AbilityCardInfo& info, int level);

    const std::shared_ptr<const ICardInfo>& GetCardInfo() const { return cardInfo; }
    /// Empty without a card.
    std::string GetCardId() const;

    // How large it is. Small cards have another face, which counts from the next SetInfo.
    void SetSkinSize(CardSkinSize size, bool resizes);
    void ResizeByHeight(float height);
    void SetBigSize();
    /// Fits the picture to the size that the card's rectangle has now.
    void DockAsHolder();

    // Whether it can be played
    bool IsDisableState() const;
    void SyncDisableState(bool isDisabled);

    // Its picture
    RectTransform* GetRootTransform() const { return rootTransform; }
    void SetVisible(bool isVisible);

    // Moves it, by pixels of the screen.
    /// It hurries after the finger from where it is.
    void BeginDrag(float x, float y);
    void DragTo(float x, float y);
    /// Ends the drag and glides back; or is back at once.
    void CancelDrag(bool resetsNow);
    void AutoReturn();
    void Reset();
    /// Neither the finger nor its own place moves it any more.
    void StopMoving();

    void OnPotentialDrag(const PointerEvent& event) override;

protected:
    void OnFrame() override;

private:
    friend Reflection;

    void ShowCardBack();
    /// The only face that is switched on from now on.
    CardLayout& ActivateFace(CardLayoutKind kind);

    Vec2 ToWorld(Vec2 pixel) const;
    void FollowFinger();
    void GlideBack();

    Ref<RectTransform> rootTransform;
    std::vector<Ref<CardLayout>> layoutLayers;
    /// Below this height nobody could read what it does, so that isn't shown.
    float minReadableHeight = 400;

    std::shared_ptr<const ICardInfo> cardInfo;
    CardSkinSize skinSize = CardSkinSize::Normal;

    bool isDragging = false;
    /// Where the finger is in the world; while it glides, the place where that began.
    Vec2 dragPos;
    float moveFactor = -1; ///< The part of the way back that is left; negative at rest.
    float moveSpeed = 3;   ///< Ways a second.
};
