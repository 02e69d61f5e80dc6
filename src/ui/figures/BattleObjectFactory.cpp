#include "ui/figures/BattleObjectFactory.h"

#include "engine/data/Letters.h"

void BattleObjectFactory::AddProvider(std::unique_ptr<IBattleObjectProvider> provider) {
    providers.push_back(std::move(provider));
}

SceneObject* BattleObjectFactory::Create(std::string_view uri) const {
    const std::size_t end = uri.find(':');
    if (end == uri.npos) return nullptr;
    const std::string path = Letters::Lower(uri.substr(std::min(end + 3, uri.size())));
    for (const auto& provider : providers) {
        if (!provider->CanHandle(uri.substr(0, end))) continue;
        if (SceneObject* object = provider->Provide(path)) return object;
    }
    return nullptr;
}
