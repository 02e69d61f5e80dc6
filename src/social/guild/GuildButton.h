#pragma once

#include "engine/core/Component.h"

class Button;
class LoadingCircle;
struct UserGuild;

/// The way to the player's guild or, without one, to those that he could join. It asks which it is, so it
/// shows that it waits. Players without a wallet don't see it.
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
