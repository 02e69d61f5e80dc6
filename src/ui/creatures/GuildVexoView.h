#pragma once

#include "models/social/GuildVexosData.h"
#include "ui/widgets/lists/DynamicScrollerCellView.h"

#include <memory>

class Button;
class CommonVexoAvatar;
class Image;
class Label;
class Toggle;
struct Sprite;

/// A Vexo in a guild's vault: its status and how long that lasts, and who lends or borrows it. Lists of the
/// guild's Vexos consist of these cards. In a GuildVexoBadge, it only shows the symbol and the time.
class GuildVexoView : public DynamicScrollerCellView {
public:
    /// `showUser` shows the name of the player who lends or borrows it, `clickable` enables the card's
    /// button, and `checkable` shows a checkbox. The checkbox is off at first.
    void Setup(const GuildVexo& record, bool showUser = false, bool clickable = false,
               bool checkable = false);
    const GuildVexo& GetData() const { return data; }

    bool IsSelected() const;
    /// Doesn't raise onSelectChanged.
    void SetSelected(bool value);

    // Called by the layout
    void OnClick() { onClick(this); }
    void OnSelectChanged() { onSelectChanged(this); }

    Event<GuildVexoView*> onClick;
    Event<GuildVexoView*> onSelectChanged;

protected:
    void OnCreated() override;

private:
    friend Reflection;

    void ShowStatus();
    void ShowUser();

    // All of these are optional in layouts.
    Ref<CommonVexoAvatar> avatar;
    Ref<Toggle> toggle;
    Ref<Button> button;
    Ref<SceneObject> panelOwner;
    Ref<Label> tmpOwner;
    Ref<Label> tmpStatus;      ///< "Helps for another 2h 5m"
    Ref<Label> tmpStatusShort; ///< "2h 5m"
    Ref<Image> imageStatus;    ///< behind the symbol and the text
    Ref<Image> iconStatus;

    using SpritePtr = std::shared_ptr<const Sprite>;
    SpritePtr sprComing;
    SpritePtr sprFree;
    SpritePtr sprWorking;
    SpritePtr sprRenewing;
    SpritePtr sprLeaving;

    GuildVexo data;
};
