/*
 * Fills one side of a battle with the owner's name, the artifact and the fighters. Show stores the
 * player's id first, because the steps after it and the name callbacks compare with it. A player's
 * name is loaded asynchronously and also follows later name changes, while a computer's team gets
 * its name at once.
 */
#include "home/history/HistoryTeamView.h"

#include "app/kit/SignalHub.h"
#include "app/kit/Signals.h"
#include "config/ViewNames.h"
#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"
#include "engine/data/Letters.h"
#include "engine/data/NumberText.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "home/history/HistoryArtifactIcon.h"
#include "localization/LocText.h"
#include "models/creatures/FighterIdUtil.h"
#include "store/GameProfileStateCache.h"
#include "ui/creatures/CommonVexoAvatar.h"
#include "ui/framework/DefaultAssets.h"
#include "ui/framework/UIHelper.h"
#include "ui/framework/UIManager.h"
#include "ui/people/ProfileViewData.h"

REFLECT(HistoryTeamView, Component) {
    FIELDS(ownerNameText, memberHolder, isOpponent);
    FIELD(artifactIcon).Optional(); // set by the enclosing layout
    METHODS(OnClickPlayer);
}

bool HistoryTeamView::IsPlayer(const std::string& id) {
    constexpr std::size_t shortest = 20;
    // Only the length is checked: 19 characters are too short for a player, 20 are enough. Callers
    // that must exclude computer opponents with long ids need further checks.
    return id.size() >= shortest;
}

void HistoryTeamView::OnCreated() {
    SignalHub::Bind<ProfileNameChanged>(this, [this](const ProfileNameChanged& player) {
        // The signal may concern any player, so the name is taken over only if the id matches the
        // one shown now.
        if (Letters::EqualIgnoringCase(player.address, playerId)) ownerNameText->SetText(player.name);
    });
}

void HistoryTeamView::Show(const Side& side) {
    playerId = side.playerId;
    ShowOwnerName(side.teamName);
    artifactIcon->SetArtifact(side.artifact, side.isArtifactUsed);
    ShowFighters(side.fighters);
}

void HistoryTeamView::ShowOwnerName(const std::string& teamName) {
    // A team of the computer has no owner, and its name may be the key of a text.
    if (!IsPlayer(playerId)) return ownerNameText->SetText(LocText::Get(teamName, teamName));
    // Cleared first, so that the name of the previous team isn't visible while the new one loads.
    ownerNameText->SetText("");
    // The view may show another team by the time the name arrives. The lambda keeps the id it
    // asked for and drops the name if that is no longer the current one.
    const auto onNameLoaded = [this, requestedId = playerId](const std::string& name) {
        if (requestedId == playerId) ownerNameText->SetText(name);
    };
    GameProfileStateCache::Instance()->GetProfileNameAsync(playerId, {this, onNameLoaded});
}

void HistoryTeamView::ShowFighters(const std::vector<const FighterSnapShot*>& fighters) {
    // A battle with several scenes has more fighters than there are places. The last ones are shown.
    const std::size_t count = fighters.size(), places = memberHolder.size();
    // With 5 fighters and 3 places, this is 2, so fighters 2 to 4 are shown. With 2 fighters it's
    // 0, and the place left over is hidden below.
    const std::size_t first = count > places ? count - places : 0;
    for (std::size_t i = 0; i < places; ++i) {
        // The first fighter is the one next to the other team.
        CommonVexoAvatar& avatar = *memberHolder[isOpponent ? i : places - 1 - i];
        const bool isTaken = first + i < count;
        avatar.GetObject()->SetActive(isTaken);
        if (!isTaken) continue;
        // Figures are drawn facing left.
        avatar.GetTransform()->SetLocalScale({isOpponent ? 1.0f : -1.0f, 1});
        ShowFighter(avatar, *fighters[first + i]);
    }
}

void HistoryTeamView::ShowFighter(CommonVexoAvatar& avatar, const FighterSnapShot& fighter) {
    const auto id = NumberText::Parse<int>(fighter.id);
    const bool isChimera = FighterIdUtil::IsNonPlayerId(fighter.id);
    const std::string portrait = "home-chimera-avatar-" + FighterIdUtil::GetChimeraName(fighter.id);
    const DefaultAssets& assets = UIHelper::Assets();
    // Set for other fighters too, so that an avatar that showed a chimera before loses its
    // portrait.
    UIHelper::SafeFindComponent<Image>(avatar.GetObject(), "portrait")
        ->SetSprite(isChimera ? assets.GetChimeraAvatarSprite(portrait) : assets.emptySprite);
    if (isChimera) {
        avatar.ForceInfo("", CharacterClass::none, fighter.characterLevel); // chimeras have no genes
    } else if (!fighter.customGenes.empty() && id) {
        // Needs a numeric id besides the genes. Without one, the fighter is shown by one of the
        // branches below.
        avatar.SetInfo(VexoData::FromGenes(fighter.customGenes, *id));
    } else if (fighter.characterClass == CharacterClass::none) {
        // The snapshot has no class here, so the avatar gets nothing but the id.
        avatar.SetInfo(fighter.id);
    } else {
        avatar.ForceInfo(fighter.id, fighter.characterClass, fighter.characterLevel);
    }
    avatar.SetGear(fighter.gearType, fighter.gearLevel);
}

void HistoryTeamView::OnClickPlayer() {
    if (IsPlayer(playerId))
        UIManager::Instance()->Show(ViewNames::Profile, {.initData = ProfileViewData{playerId}});
}
