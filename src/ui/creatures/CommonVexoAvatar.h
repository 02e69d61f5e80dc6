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

/// A creature in a list or a team: what it looks like, its class, level and id, and whose it is.
/// UIHelper::New<CommonVexoAvatar>("Components/CommonVexoAvatar", parent) makes one; a DynamicScroller takes
/// it as a cell.
class CommonVexoAvatar : public DynamicScrollerCellView {
public:
    /// Its class is seen as soon as its genes have come.
    virtual void SetInfo(const std::string& id);
    /// On the first level, unless ForceInfo has said another one of the same creature.
    virtual void SetInfo(const VexoData& vexo);
    /// For who knows more of a creature than its genes say.
    void ForceInfo(const std::string& id, CharacterClass characterClass, int level);
    /// For who learns it later.
    void SetLevel(int level);
    /// As the server has told it by now; until then it is on the first one.
    void UpdateLevelFromStore();

    /// What it wears into battle: 1 is for health, 2 for speed, anything else for nothing.
    void SetGear(int type, int level);

    /// Whether it can be clicked. It can't at first.
    void SetActiveButton(bool isActive, Callback<> action = {});
    /// A frame around it, for the chosen one. It goes when the button is switched off.
    void SetHighlighted(bool value);
    bool IsHighlighted() const;

    const std::string& GetVexoId() const { return vexoId; }
    /// None until its genes are known.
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
    // Not every layout has these.
    Ref<HomeVexoGxpBar> gxpBar;
    Ref<GuildVexoBadge> guildVexo;

    Ref<Image> ownerBackground;
    SpritePtr myVexoSprite;
    SpritePtr assignedVexoSprite;  ///< The guild gave it to the player.
    SpritePtr delegatedVexoSprite; ///< Its owner lent it to the player.
    SpritePtr borrowedVexoSprite;  ///< From the pool of the guild.

    std::string vexoId;
    std::optional<VexoData> vexoData;
    int knownLevel = 1;
    Callback<> onClicked;
};
