#pragma once

#include "engine/core/Component.h"

#include <optional>
#include <string>

/// Shows a mystic creature's class and ID on the body of the figure on its object. Both stay readable if the
/// figure is mirrored.
class MysticIdController : public Component {
public:
    /// `bodyId` comes from Vexo2dBuilder::PadId. A space leaves its position empty.
    void Init(std::string bodyClass, std::string bodyId);

protected:
    void OnFrame() override;

private:
    void ShowId();

    std::string bodyClass;
    std::string bodyId;
    std::optional<bool> isFlipped; ///< as currently shown
};
