#pragma once

#include "engine/core/Component.h"

#include <string>
#include <vector>

/// Badges for a team with rare Vexos. Hidden if the team has none.
class TeamTags : public Component {
public:
    /// `tags` can contain "mystic", "origin", "xmas" and "japan".
    void Show(const std::vector<std::string>& tags);

protected:
    virtual void Check(bool hasAny);

private:
    friend Reflection;

    Ref<SceneObject> tagMystic;
    Ref<SceneObject> tagOrigin;
    Ref<SceneObject> tagXmas;
    Ref<SceneObject> tagJapan;
};

/// The badges of the default team. Updated whenever they become active.
class MainTeamTags : public TeamTags {
protected:
    void OnEnabled() override;
    void Check(bool hasAny) override;

private:
    friend Reflection;

    Ref<SceneObject> root;
};
