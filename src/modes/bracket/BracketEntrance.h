#pragma once

#include "engine/core/Component.h"

class Button;

/// The way from home to a bracket, while one is on. It reads the tournament first, and then opens.
class BracketEntrance : public Component {
protected:
    void OnFirstFrame() override;
    void OnEnabled() override;

private:
    friend Reflection;

    void Refresh();
    void Fetch();
    void SetFetching(bool value);

    Ref<Button> root; ///< Seen only while there is something to be entered.
    bool isFetching = false;
};
