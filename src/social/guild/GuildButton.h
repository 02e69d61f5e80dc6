#pragma once

#include "engine/core/Component.h"

class Button;
class LoadingCircle;
struct UserGuild;

/// The home screen's button for guilds. It opens the page of the player's guild or, if the player has none,
/// the search. A loading circle shows while it finds out which. Hidden from players without a wallet.
class GuildButton : public Component {
protected:
    void OnCreated() override;
    void OnFirstFrame() override;

private:
    void OnClick();
    void OnMyGuildChecked(const UserGuild& mine);
    void SetFetching(bool isFetching);

    Ref<Button> button;
    Ref<LoadingCircle> circle;
};
