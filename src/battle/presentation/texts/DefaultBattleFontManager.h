#pragma once

#include "app/kit/SingletonComponent.h"
#include "battle/presentation/texts/IBattleFontManager.h"

#include <vector>

/// The fonts listed in its layout. It is never destroyed, since every battle needs it.
class DefaultBattleFontManager : public SingletonComponent<DefaultBattleFontManager>,
                                 public IBattleFontManager {
public:
    static constexpr SingletonAttribute singleton{.mode = SingletonCreateMode::LoadedFromResources,
                                                  .resourcesLoadPath = "views/DefaultBattleFontManager"};

    const BattleFontMaterialContain* GetFont(int index) const override;
    const BattleFontMaterialContain* GetFont(std::string_view name) const override;

    std::vector<BattleFontMaterialContain> defaultFonts;
};
