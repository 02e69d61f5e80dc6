#pragma once

#include "engine/core/Component.h"

#include <string>

class GuildVexoView;

/// Marks a Vexo that is in the vault of the player's guild. Such a Vexo can't battle, or is only available
/// for a while. Call Setup to set the Vexo; from then on, the badge updates when the store changes.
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
