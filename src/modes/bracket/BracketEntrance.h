#pragma once

#include "engine/core/Component.h"

class Button;

/// The home screen's button for the player's bracket. It can be pressed once the tournament has been loaded.
class BracketEntrance : public Component {
protected:
    void OnFirstFrame() override;
    void OnEnabled() override;

private:
    friend Reflection;

    void Refresh();
    void Fetch();
    void SetFetching(bool value);

    Ref<Button> root; ///< only shown if there's a bracket
    bool isFetching = false;
};
