/*
 * Fills one card of the hand and hands clicks back to whoever showed it. Show keeps the card's
 * unique id and the callback together, and Pick later calls that callback with that id, so Show
 * has to come before the first click.
 */
#include "battle/table/TableCard.h"

#include "content/cards/BattleCardInfo.h"
#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"
#include "engine/graphics/SpriteSheet.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"

#include <fmt/format.h>

REFLECT(TableCard, Component) {
    FIELDS(picture, mark, name, numbers);
    METHODS(Pick);
}

void TableCard::Show(const BattleCardInfo& info, bool isPicked, bool canBePicked,
                     Callback<const std::string&> pick) {
    card = info.uniqueId;
    onPick = std::move(pick);
    // Cuts the sprite name at its last hyphen: "a-b-c" gives "a-b". Without a hyphen, rfind
    // returns npos and the whole name stays.
    const std::string part = info.cardSprite.substr(0, info.cardSprite.rfind('-'));
    picture->SetSprite(SpriteCatalogue::Find("cards/art/" + part));
    name->SetText(info.cardName);
    numbers->SetText(
        fmt::format("<color=accent-dark>{}</color>  <color=danger-dark>{}</color>  <color=info>{}</color>",
                    info.energy, info.attackStats, info.defenseStats));
    mark->SetActive(isPicked);
    GetComponent<Button>()->SetInteractable(canBePicked);
}
