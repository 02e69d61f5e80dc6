#pragma once

#include "engine/core/Component.h"

#include <vector>

/// Switches objects on and off by what other objects are:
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
        /// There must be at least one.
        std::vector<Ref<SceneObject>> sourceObjects;
        std::vector<SourceGroupChild> sourceGroups;

        /// Throws without a first object.
        bool IsActive() const;
    };
    struct SourceGroupChild : SourceGroup {};

    SourceGroup source;
    std::vector<Ref<SceneObject>> targets;
    /// These are off when the others are on.
    std::vector<Ref<SceneObject>> reverseTargets;

    /// Writes the result to the log.
    void PrintValue() const;

protected:
    void OnFrame() override;
};
