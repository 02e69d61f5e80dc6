/*
 * Splits an address at its first colon and offers the lower-cased path to the providers that
 * accept the scheme, in turn, until one returns an object.
 */
#include "ui/figures/BattleObjectFactory.h"

#include "engine/data/Letters.h"

void BattleObjectFactory::AddProvider(std::unique_ptr<IBattleObjectProvider> provider) {
    providers.push_back(std::move(provider));
}

SceneObject* BattleObjectFactory::Create(std::string_view uri) const {
    const std::size_t colon = uri.find(':');
    if (colon == uri.npos) return nullptr;
    const std::string_view scheme = uri.substr(0, colon);
    const std::size_t pathStart = std::min(colon + 3, uri.size()); // after "://"
    const std::string path = Letters::Lower(uri.substr(pathStart));
    for (const auto& provider : providers) {
        if (!provider->CanHandle(scheme)) continue;
        if (SceneObject* object = provider->Provide(path)) return object;
    }
    return nullptr;
}
