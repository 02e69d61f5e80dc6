#pragma once

#include "engine/core/Component.h"
#include "models/battle/FighterSnapShot.h"

#include <string>
#include <vector>

class CommonVexoAvatar;
class HistoryArtifactIcon;
class Label;

/// One side of a battle in the history: who played, with which creatures and which artifact.
class HistoryTeamView : public Component {
public:
    struct Side {
        std::string playerId;
        /// What it is called where no player stands behind it.
        std::string teamName;
        std::vector<const FighterSnapShot*> fighters;
        std::string artifact;
        bool isArtifactUsed = false;
    };
    void Show(const Side& side);
    /// Towers and others that only the computer plays have short ids.
    static bool IsPlayer(const std::string& id);

    // For the layout's button: who is it?
    void OnClickPlayer();

protected:
    void OnCreated() override;

private:
    friend Reflection;

    void ShowOwnerName(const std::string& teamName);
    void ShowFighters(const std::vector<const FighterSnapShot*>& fighters);
    static void ShowFighter(CommonVexoAvatar& avatar, const FighterSnapShot& fighter);

    Ref<Label> ownerNameText;
    std::vector<Ref<CommonVexoAvatar>> memberHolder;
    Ref<HistoryArtifactIcon> artifactIcon;
    /// It looks to the left, to meet the player's own team.
    bool isOpponent = false;
    std::string playerId;
};
