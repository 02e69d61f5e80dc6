#pragma once

#include "engine/core/Component.h"

#include <string>
#include <vector>

/// Signs for what is rare about a team. It is hidden while there is none.
class TeamTags : public Component {
public:
    /// Of "mystic", "origin", "xmas" and "japan".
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

/// Those of the team that fights, read whenever they appear.
class MainTeamTags : public TeamTags {
protected:
    void OnEnabled() override;
    void Check(bool hasAny) override;

private:
    friend Reflection;

    Ref<SceneObject> root;
};
