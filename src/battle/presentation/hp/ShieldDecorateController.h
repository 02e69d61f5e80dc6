#pragma once

#include "engine/core/Component.h"

#include <vector>

class ClipPlayer;

/// The badge of a fighter's shield. It grows and shrinks with the shield, breaks, or isn't there.
class ShieldDecorateController : public Component {
public:
    void ShieldUp() { Show(State::Up); }
    void ShieldDown() { Show(State::Down); }
    void ShieldBroken() { Show(State::Broken); }
    void NoShield();

protected:
    void OnFrame() override;

private:
    friend Reflection;
    enum class State { None = -1, Up, Down, Broken };

    void Show(State state);

    Ref<SceneObject> normalHolder;      ///< what is seen between the clips
    std::vector<Ref<ClipPlayer>> anims; ///< by state; each plays when it is switched on
    State stateType = State::None;
};
