#pragma once

#include "engine/core/Component.h"

#include <string>

class GuildVexoView;

/// The sign on a Vexo that lies in the vault of the player's guild, which can't battle or is there for a
/// while only. It follows the store; whoever shows the Vexo says which one it is.
class GuildVexoBadge : public Component {
public:
    void Setup(int vexoId);
    void Setup(const std::string& vexoId);

protected:
    void OnFirstFrame() override;

private:
    friend Reflection;

    void Refresh();

    Ref<GuildVexoView> view;
    int vexoId = 0;
};
