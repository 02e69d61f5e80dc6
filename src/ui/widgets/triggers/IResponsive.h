#pragma once

#include "engine/core/Component.h"

/// Part of an entry that adapts to what the entry shows. Entries call Refresh on all of these parts after
/// they are filled.
class IResponsive : public Component {
public:
    virtual void Refresh() {}
};
