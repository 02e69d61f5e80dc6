#pragma once

#include "engine/core/Component.h"

#include <vector>

class ClipPlayer;

/// The icon of a fighter's shield, with animations for when the shield grows, shrinks or breaks.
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

    Ref<SceneObject> normalHolder;      ///< shown while no animation is playing
    std::vector<Ref<ClipPlayer>> anims; ///< by State; each plays when its object is activated
    State stateType = State::None;
};
