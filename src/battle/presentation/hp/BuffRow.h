#pragma once

#include "engine/core/Component.h"

#include <string>
#include <vector>

class BuffDecorateSprite;

/// The icons of a fighter's buffs, in a row above the HP bar. Icons are created once and then reused.
class BuffRow : public Component {
public:
    /// Puts the icon at the end of the row; shows the count if it's above 1.
    void Add(const std::string& id, int count);
    void Remove(const std::string& id);
    void Clear();

private:
    BuffDecorateSprite* Find(const std::string& id) const;
    BuffDecorateSprite& Create(const std::string& id);
    /// Ends the icon's animations and hides it.
    static void Hide(const BuffDecorateSprite& icon);
    void Arrange();

    std::vector<Ref<BuffDecorateSprite>> buffIcons;
};
