#pragma once

#include "engine/core/Component.h"

#include <optional>
#include <string>

/// Shows a mystic creature's class and number on the body of the figure on its object, to be read from either
/// side.
class MysticIdController : public Component {
public:
    /// The id as Vexo2dBuilder::PadId makes it; a blank leaves its place empty.
    void Init(std::string bodyClass, std::string bodyId);

protected:
    void OnFrame() override;

private:
    void ShowId();

    std::string bodyClass;
    std::string bodyId;
    std::optional<bool> isFlipped; ///< as it is shown now
};
