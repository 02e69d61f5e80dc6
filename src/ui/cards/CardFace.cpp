#include "ui/cards/CardFace.h"

#include "app/constants/CharacterClass.h"
#include "app/kit/Locator.h"
#include "config/AssetGroups.h"
#include "content/cards/AbilityCardData.h"
#include "content/cards/AbilityCardInfoDictionary.h"
#include "content/sprites/ISpriteSheetCache.h"
#include "engine/core/Reflect.h"
#include "engine/graphics/SpriteSheet.h"
#include "localization/LocText.h"
#include "ui/cards/CardLayout.h"
#include "ui/cards/CommonCard.h"

#include <algorithm>

namespace {

ISpriteSheetCache::SpritePtr FindSprite(std::string_view sheet, const std::string& name) {
    const auto* sheets = Locator<ISpriteSheetCache>::Instance();
    return sheets ? sheets->GetSprite(sheet, name) : nullptr;
}

/// "beast" for "beast-horn-02"; "aquatic" for cards without a class.
std::string ClassOf(const std::string& abilityId) {
    const std::string word = abilityId.substr(0, abilityId.find('-'));
    const auto characterClass = ParseEnum<CharacterClass>(word);
    return characterClass && characterClass != CharacterClass::none ? word : "aquatic";
}

/// Returns the name of the sprite behind the card's attack and defence. It depends on the card's class.
/// Classes that aren't in AbilityCardData::Classes share the one of "aquatic".
std::string PlateOf(const std::string& abilityId) {
    const std::string word = ClassOf(abilityId);
    const bool hasOwn = word != "aquatic" && std::ranges::count(AbilityCardData::Classes, word) > 0;
    return "card-decorate-icon/card-stats-bg-" + (hasOwn ? word : "aqua");
}

} // namespace

CardFace::CardFace(const AbilityCardData& card)
    : abilityId(card.cardSprite)
    , iconId(card.cardSymbol)
    , energy(card.energy)
    , attack(card.attackStats)
    , defense(card.defenseStats)
    , info(card.baseAbilityCardInfo)
    , level(card.fighterLevel)
    , isDisabled(card.isDisabled) {}

CardFace::CardFace(const AbilityCardInfo& info)
    : abilityId(info.abilityId)
    , iconId(info.iconId)
    , energy(info.defaultEnergy)
    , attack(info.defaultAttack)
    , defense(info.defaultDefense)
    , info(&info) {}

void CardFace::ShowOn(CardLayout& layout, bool isSmall) const {
    layout.SetDisable(isDisabled)
        .SetSprite(FindArt(isSmall))
        .SetFrame(SpriteCatalogue::Get("cards/frame/" + ClassOf(abilityId)))
        .SetLv2(AbilityCardInfoDictionary::IsLv2Card(abilityId))
        .SetSymbol(FindSprite(AssetGroups::Common, "effect-icon/" + iconId))
        .SetStatsBG(FindSprite(AssetGroups::Common, PlateOf(abilityId)))
        .SetNameText(GetName())
        .SetEnergyText(std::to_string(energy))
        .SetAttackText(attack < 0 ? "?" : std::to_string(attack))
        .SetDefenseText(std::to_string(defense))
        .SetDescText(info ? CommonCard::BuildFinalDescription(*info, level) : "");
}

/// The card of an evolved part has the same picture as that of the basic part.
std::shared_ptr<const Sprite> CardFace::FindArt(bool isSmall) const {
    const std::string name = AbilityCardInfoDictionary::NormalizeCard(abilityId);
    if (isSmall) return FindSprite(AssetGroups::CardSmall, name);
    const auto art = FindSprite("card-base-v2", name);
    return art ? art : FindSprite(AssetGroups::CardBase, name);
}

/// The card of an evolved part may have the same name as that of the basic part.
std::string CardFace::GetName() const {
    const std::string key = "locid.card.name." + abilityId;
    if (LocText::Has(key) || !info) return key;
    const std::string basicKey = "locid.card.name." + AbilityCardInfoDictionary::NormalizeCard(abilityId);
    return LocText::Has(basicKey) ? basicKey : info->cardName;
}
