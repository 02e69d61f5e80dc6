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

/// A Vexo in the vault of a guild: what it does there and for how long, and who lends it or whom it helps.
/// Lists of the guild's Vexos are made of these cards; a badge (GuildVexoBadge) has only the sign and the
/// time.
class GuildVexoView : public DynamicScrollerCellView {
public:
    /// `showUser` names the player, `clickable` lets the card be touched, `checkable` lets it be ticked.
    /// Takes the tick away.
    void Setup(const GuildVexo& record, bool showUser = false, bool clickable = false,
               bool checkable = false);
    const GuildVexo& GetData() const { return data; }

    bool IsSelected() const;
    /// Tells nobody.
    void SetSelected(bool value);

    // For the layout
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

    // What a layout has no room for it leaves out.
    Ref<CommonVexoAvatar> avatar;
    Ref<Toggle> toggle;
    Ref<Button> button;
    Ref<SceneObject> panelOwner;
    Ref<Label> tmpOwner;
    Ref<Label> tmpStatus;      ///< "Helps for another 2h 5m"
    Ref<Label> tmpStatusShort; ///< "2h 5m"
    Ref<Image> imageStatus;    ///< behind the sign and the text
    Ref<Image> iconStatus;

    using SpritePtr = std::shared_ptr<const Sprite>;
    SpritePtr sprComing;
    SpritePtr sprFree;
    SpritePtr sprWorking;
    SpritePtr sprRenewing;
    SpritePtr sprLeaving;

    GuildVexo data;
};
