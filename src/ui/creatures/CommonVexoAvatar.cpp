/*
 * Shows a creature from what is known of it and completes the display when its genes arrive.
 * SetInfo with an id looks for the genes in the store: if they are there, it continues with the
 * other SetInfo, and if not, it shows the creature without a class and requests them.
 * OnGenesFetched and OnGenesChanged later take the same way through UpdateFromKnownGenes. `vexoId`
 * and `vexoData` must be set before ShowFigure and ShowOwnerBackground, which read them instead of
 * taking parameters.
 */
#include "ui/creatures/CommonVexoAvatar.h"

#include "app/constants/GameColors.h"
#include "app/kit/Locator.h"
#include "app/util/FormatUtil.h"
#include "content/creatures/GenesFetcher.h"
#include "content/sprites/LocalSpriteSheetCache.h"
#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "models/LoginData.h"
#include "models/creatures/GenesData.h"
#include "models/creatures/MyVexosData.h"
#include "models/creatures/VexoGxpListData.h"
#include "models/social/GuildDelegatedVexosData.h"
#include "store/GameServerAPI.h"
#include "ui/creatures/GuildVexoBadge.h"
#include "ui/creatures/HomeVexoGxpBar.h"
#include "ui/creatures/Vexo2dSkeletonGraphic.h"
#include "ui/framework/DefaultAssets.h"
#include "ui/framework/Follow.h"
#include "ui/framework/UIHelper.h"

#include <algorithm>

REFLECT(CommonVexoAvatar, DynamicScrollerCellView) {
    FIELDS(rootRT, vexoAvatar, classHolder, classIcon, gearIcon, highlight, levelText, idText, button,
           ownerBackground, myVexoSprite, assignedVexoSprite, delegatedVexoSprite, borrowedVexoSprite);
    OPTIONAL(gxpBar, guildVexo);
}

void CommonVexoAvatar::OnCreated() {
    button->onClick.Set(this, &CommonVexoAvatar::OnClick);
    // By default, avatars can't be clicked. An action may have been set before the first activation, though.
    if (!onClicked) SetActiveButton(false);
}

void CommonVexoAvatar::OnFirstFrame() {
    GameServerAPI::RegisterStateChangeEvent<GenesData>(this, &CommonVexoAvatar::OnGenesChanged);
    // The creature may be lent or taken back while it is shown. Lists that are still loading may lack it, so
    // wait until they are complete.
    Follow<MyVexosData, GuildVexosData, GuildDelegatedVexosData>(this, [this] {
        const auto store = GameServerAPI::Store();
        const bool areComplete = !store->GetMyVexos()->HasNext() && !store->GetGuildVexos()->HasNext() &&
                                 !store->GetGuildDelegatedVexos()->HasNext();
        if (areComplete) ShowOwnerBackground();
    });
}

void CommonVexoAvatar::SetInfo(const std::string& id) {
    vexoId = id;
    // Cleared first, so that the check below tells whether the store had the genes of this
    // creature.
    vexoData.reset();
    constexpr int firstLevel = 1;
    // The other SetInfo keeps the level if the id stays the same, and by then `vexoId` is already
    // the new one. The level must therefore be reset here.
    knownLevel = firstLevel;
    UpdateFromKnownGenes(); // sets vexoData if the store has the genes
    if (vexoData) return;
    // A reused cell mustn't show the previous creature until the genes arrive.
    ForceInfo(id, CharacterClass::none, firstLevel);
    auto* fetcher = Locator<GenesFetcher>::Instance();
    // An empty id requests nothing and keeps the neutral display.
    if (fetcher && !id.empty()) fetcher->RequestGenes(id, {this, &CommonVexoAvatar::OnGenesFetched});
}

void CommonVexoAvatar::SetInfo(const VexoData& vexo) {
    const std::string id = std::to_string(vexo.id);
    // Must run before `vexoId` is overwritten. If SetLevel has set 12 and the genes of the same
    // creature arrive afterwards, the avatar still shows 12.
    if (id != vexoId) knownLevel = 1;
    vexoId = id;
    vexoData = vexo;
    ShowTexts(id, vexo.characterClass, knownLevel);
    ShowFigure();
    ShowOwnerBackground();
}

void CommonVexoAvatar::ForceInfo(const std::string& id, CharacterClass characterClass, int level) {
    vexoId = id;
    // Without data, ShowFigure goes by the id. If the genes change in the store later, SetInfo
    // replaces the class given here, but the level stays.
    vexoData.reset();
    knownLevel = level;
    ShowTexts(id, characterClass, level);
    ShowFigure();
    ShowOwnerBackground();
}

void CommonVexoAvatar::SetLevel(int level) {
    knownLevel = level;
    ShowTexts(vexoId, vexoData ? vexoData->characterClass : CharacterClass::none, level);
}

void CommonVexoAvatar::UpdateLevelFromStore() {
    const auto* gxp = GameServerAPI::Store()->GetVexoGxps()->GetByVexoId(FormatUtil::ParseInt(vexoId));
    SetLevel(gxp ? gxp->level : 1);
}

void CommonVexoAvatar::OnGenesFetched() {
    // OnGenesChanged may have filled in the data already; then there is nothing left to do.
    if (!vexoData) UpdateFromKnownGenes();
}

void CommonVexoAvatar::OnGenesChanged(const GenesPtr& old, const GenesPtr& now) {
    // The store's genes cover many creatures, so only a change to this one's entry redraws the
    // avatar.
    if (!vexoId.empty() && old->GetVexoGenes(vexoId) != now->GetVexoGenes(vexoId)) UpdateFromKnownGenes();
}

void CommonVexoAvatar::UpdateFromKnownGenes() {
    const auto known = GameServerAPI::Store()->GetGenes()->GetVexoData(FormatUtil::ParseInt(vexoId));
    // If the genes are still unknown, the display stays as it is.
    if (known) SetInfo(*known);
}

void CommonVexoAvatar::ShowTexts(const std::string& id, CharacterClass characterClass, int level) {
    if (gxpBar) gxpBar->Setup(id);
    if (guildVexo) guildVexo->Setup(id);
    // Levels below 1 appear as 1, but `knownLevel` keeps the value it was given.
    levelText->SetText(std::to_string(std::max(level, 1)));
    idText->SetText("#" + id);
    // The content may have an icon for `none`, too, but that isn't meant for avatars.
    const DefaultAssets& assets = UIHelper::Assets();
    const auto icon = characterClass == CharacterClass::none ? nullptr : assets.GetClass(characterClass);
    classIcon->SetSprite(icon ? icon : assets.emptySprite);
    classHolder->SetColor(GameColors::GetColor(characterClass));
}

void CommonVexoAvatar::ShowFigure() {
    if (vexoData) {
        vexoAvatar->SetData(*vexoData, false);
    } else {
        vexoAvatar->SetData(vexoId, false);
    }
}

void CommonVexoAvatar::ShowOwnerBackground() {
    ownerBackground->SetSprite(FindOwnerBackground());
}

// The first match wins, so the order of the checks matters: a creature assigned by the guild gets
// that background even if the player's own list has it too. Next come creatures in that list with
// another owner's address, then those borrowed from the pool. If nothing matches, the result is
// the background for the player's own creatures, which is also the case while the lists lack the
// creature.
CommonVexoAvatar::SpritePtr CommonVexoAvatar::FindOwnerBackground() const {
    const auto store = GameServerAPI::Store();
    const auto me = store->GetLoginData();
    const int id = FormatUtil::ParseInt(vexoId);

    const auto given = store->GetGuildDelegatedVexos();
    const GuildDelegatedVexo* assigned = given->Get(id);
    if (assigned && assigned->IsAssignedToMe(*me)) return assignedVexoSprite;

    const auto mine = store->GetMyVexos();
    // The list also has Vexos that others lend to the player.
    const VexoRecord* usable = mine->FindById(id);
    if (usable && !me->IsMyAddress(usable->ownerAddress)) return delegatedVexoSprite;

    const auto pool = store->GetGuildVexos();
    const GuildVexo* lent = pool->Get(id);
    const bool isBorrowed = lent && me->IsMe(lent->borrowerID);
    return isBorrowed ? borrowedVexoSprite : myVexoSprite;
}

void CommonVexoAvatar::SetGear(int type, int level) {
    const char* const prefix = type == 1 ? "hp_" : type == 2 ? "speed_" : nullptr;
    const DefaultAssets& assets = UIHelper::Assets();
    // Type 1 at level 3 looks up "hp_3". Another type, or a level without a sprite, ends in the
    // empty sprite, which also removes the gear shown before.
    const auto icon = prefix ? assets.gearIcons->GetSprite(prefix + std::to_string(level)) : nullptr;
    gearIcon->SetSprite(icon ? icon : assets.emptySprite);
}

void CommonVexoAvatar::SetActiveButton(bool isActive, Callback<> action) {
    button->SetEnabled(isActive);
    // Disabling drops the action, so it has to be passed again when the button is enabled.
    // OnCreated also reads this member to tell whether a caller has already made the avatar
    // clickable.
    onClicked = isActive ? std::move(action) : nullptr;
    if (!isActive) SetHighlighted(false);
}

void CommonVexoAvatar::SetHighlighted(bool value) {
    highlight->SetActive(value);
}
bool CommonVexoAvatar::IsHighlighted() const {
    return highlight->IsActive();
}
