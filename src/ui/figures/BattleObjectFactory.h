#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

class SceneObject;

/// Makes the objects of one scheme of addresses.
class IBattleObjectProvider {
public:
    virtual ~IBattleObjectProvider() = default;

    virtual bool CanHandle(std::string_view scheme) const = 0;
    /// From what follows "://", in lower case. Something to be seen even where the address leads nowhere.
    virtual SceneObject* Provide(const std::string& path) const = 0;
};

/// Makes figures from addresses: "fighterui://vexo2d/1234" is a creature for a canvas. Start-up publishes one
/// as Locator<BattleObjectFactory>.
class BattleObjectFactory {
public:
    /// Providers are asked in the order in which they were added.
    void AddProvider(std::unique_ptr<IBattleObjectProvider> provider);

    /// A new object that belongs to the caller, and to no scene until he gives it a parent. None for an
    /// unknown scheme.
    SceneObject* Create(std::string_view uri) const;

private:
    std::vector<std::unique_ptr<IBattleObjectProvider>> providers;
};
