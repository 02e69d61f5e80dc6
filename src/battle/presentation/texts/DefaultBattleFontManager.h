#pragma once

#include "app/kit/SingletonComponent.h"
#include "battle/presentation/texts/IBattleFontManager.h"

#include <vector>

/// The fonts that its layout lists. It lives as long as the client, since every battle reads it.
class DefaultBattleFontManager : public SingletonComponent<DefaultBattleFontManager>,
                                 public IBattleFontManager {
public:
    static constexpr SingletonAttribute singleton{.mode = SingletonCreateMode::LoadedFromResources,
                                                  .resourcesLoadPath = "views/DefaultBattleFontManager"};

    const BattleFontMaterialContain* GetFont(int index) const override;
    const BattleFontMaterialContain* GetFont(std::string_view name) const override;

    std::vector<BattleFontMaterialContain> defaultFonts;
};
