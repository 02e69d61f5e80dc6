#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

class SceneObject;

/// Creates the objects for addresses with a certain scheme, such as "fighterui".
class IBattleObjectProvider {
public:
    virtual ~IBattleObjectProvider() = default;

    virtual bool CanHandle(std::string_view scheme) const = 0;
    /// `path` is the part after "://", in lower case. If nothing is found there, returns an empty object.
    virtual SceneObject* Provide(const std::string& path) const = 0;
};

/// Creates figures from addresses: "fighterui://vexo2d/1234" is a creature for a canvas. The factory is
/// available as Locator<BattleObjectFactory>.
class BattleObjectFactory {
public:
    /// Providers are asked in the order in which they were added.
    void AddProvider(std::unique_ptr<IBattleObjectProvider> provider);

    /// Creates an object that belongs to the caller and isn't in any scene yet. Returns null if no provider
    /// knows the scheme.
    SceneObject* Create(std::string_view uri) const;

private:
    std::vector<std::unique_ptr<IBattleObjectProvider>> providers;
};
