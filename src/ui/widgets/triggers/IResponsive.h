#pragma once

#include "engine/core/Component.h"

/// Something in an entry that follows what the entry shows. Entries refresh all of them once they are filled.
class IResponsive : public Component {
public:
    virtual void Refresh() {}
};
