#pragma once

#include "engine/core/Component.h"
#include "models/battle/FighterSnapShot.h"

#include <string>
#include <vector>

class CommonVexoAvatar;
class HistoryArtifactIcon;
class Label;

/// One side of a battle in the history: the player, the creatures and the artifact.
class HistoryTeamView : public Component {
public:
    struct Side {
        std::string playerId;
        /// Shown instead of a player's name if the computer played this side.
        std::string teamName;
        std::vector<const FighterSnapShot*> fighters;
        std::string artifact;
        bool isArtifactUsed = false;
    };
    void Show(const Side& side);
    /// Whether the id may be a player's. Most computer opponents, such as towers, have shorter ids.
    static bool IsPlayer(const std::string& id);

    /// Called by the layout's button. Opens the player's profile.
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
    /// Whether this is the team on the right, which faces left.
    bool isOpponent = false;
    std::string playerId;
};
