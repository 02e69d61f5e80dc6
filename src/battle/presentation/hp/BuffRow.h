#pragma once

#include "engine/core/Component.h"

#include <string>
#include <vector>

class BuffDecorateSprite;

/// The icons of a fighter's buffs, in a row above its health. Each is made once and then only hidden and
/// shown.
class BuffRow : public Component {
public:
    /// At the end of the row, with a number from 2 on.
    void Add(const std::string& id, int count);
    void Remove(const std::string& id);
    void Clear();

private:
    BuffDecorateSprite* Find(const std::string& id) const;
    BuffDecorateSprite& Create(const std::string& id);
    /// Ends what the icon is doing and hides it.
    static void Hide(const BuffDecorateSprite& icon);
    void Arrange();

    std::vector<Ref<BuffDecorateSprite>> buffIcons;
};
