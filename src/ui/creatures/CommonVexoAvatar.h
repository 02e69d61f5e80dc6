#pragma once

#include "app/constants/CharacterClass.h"
#include "engine/core/Callback.h"
#include "models/creatures/VexoData.h"
#include "ui/widgets/lists/DynamicScrollerCellView.h"

#include <memory>
#include <optional>
#include <string>

class Button;
class GenesData;
class GuildVexoBadge;
class HomeVexoGxpBar;
class Image;
class Label;
class Vexo2dSkeletonGraphic;
struct Sprite;

/// A creature in a list or a team: its picture, class, level and id. The background shows who owns it.
/// UIHelper::New<CommonVexoAvatar>("Components/CommonVexoAvatar", parent) creates one. A DynamicScroller can
/// use it as a cell.
class CommonVexoAvatar : public DynamicScrollerCellView {
public:
    /// Shows the creature at level 1. Its class appears once its genes are known.
    virtual void SetInfo(const std::string& id);
    /// Shows the creature at level 1, or at the level that was last set for the same creature.
    virtual void SetInfo(const VexoData& vexo);
    /// Shows a creature whose class and level are known already.
    void ForceInfo(const std::string& id, CharacterClass characterClass, int level);
    /// Changes the level of the creature that is shown.
    void SetLevel(int level);
    /// Shows the creature's level from the store, or 1 if it isn't loaded yet.
    void UpdateLevelFromStore();

    /// Shows the creature's gear. `type` is 1 for health and 2 for speed; with any other, no gear is shown.
    void SetGear(int type, int level);

    /// Sets whether the avatar can be clicked. By default, it can't.
    void SetActiveButton(bool isActive, Callback<> action = {});
    /// Shows or hides a frame around the avatar. Disabling the button hides the frame.
    void SetHighlighted(bool value);
    bool IsHighlighted() const;

    const std::string& GetVexoId() const { return vexoId; }
    /// Empty until the creature's genes are known, and after ForceInfo.
    const std::optional<VexoData>& GetVexoData() const { return vexoData; }

protected:
    void OnCreated() override;
    void OnFirstFrame() override;

    virtual void ShowTexts(const std::string& id, CharacterClass characterClass, int level);

private:
    friend Reflection;
    using SpritePtr = std::shared_ptr<const Sprite>;
    using GenesPtr = std::shared_ptr<const GenesData>;

    void OnGenesFetched();
    void OnGenesChanged(const GenesPtr& old, const GenesPtr& now);
    void UpdateFromKnownGenes();
    void ShowFigure();
    void ShowOwnerBackground();
    SpritePtr FindOwnerBackground() const;
    void OnClick() { onClicked(); }

    Ref<RectTransform> rootRT;
    Ref<Vexo2dSkeletonGraphic> vexoAvatar;
    Ref<Image> classHolder;
    Ref<Image> classIcon;
    Ref<Image> gearIcon;
    Ref<SceneObject> highlight;
    Ref<Label> levelText;
    Ref<Label> idText;
    Ref<Button> button;
    // Optional in layouts
    Ref<HomeVexoGxpBar> gxpBar;
    Ref<GuildVexoBadge> guildVexo;

    Ref<Image> ownerBackground;
    SpritePtr myVexoSprite;
    SpritePtr assignedVexoSprite;  ///< for creatures that the guild has assigned to the player
    SpritePtr delegatedVexoSprite; ///< for creatures that their owner has lent to the player
    SpritePtr borrowedVexoSprite;  ///< for creatures from the guild's pool

    std::string vexoId;
    std::optional<VexoData> vexoData;
    int knownLevel = 1;
    Callback<> onClicked;
};
