#pragma once

#include "engine/core/Component.h"

#include <vector>

/// Activates and deactivates objects depending on which other objects are active:
///
///     <component type="FollowActive" targets="badge">
///       <set field="source" operation="Or" source-objects="mail, gift">
///         <set field="sourceGroups"><item source-objects="quests" reverse="true"/></set>
///       </set>
///     </component>
class FollowActive : public Component {
public:
    enum class SourceOperation { And, Or };

    struct SourceGroupChild;
    struct SourceGroup {
        /// Negates the result.
        bool reverse = false;
        SourceOperation operation = SourceOperation::And;
        /// At least one is required.
        std::vector<Ref<SceneObject>> sourceObjects;
        std::vector<SourceGroupChild> sourceGroups;

        /// Throws if the first source object is missing.
        bool IsActive() const;
    };
    struct SourceGroupChild : SourceGroup {};

    SourceGroup source;
    std::vector<Ref<SceneObject>> targets;
    /// Active whenever `targets` are inactive.
    std::vector<Ref<SceneObject>> reverseTargets;

    /// Logs whether `source` is active.
    void PrintValue() const;

protected:
    void OnFrame() override;
};
