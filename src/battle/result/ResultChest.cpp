/*
 * Prepares a chest's pictures, and reveals the amount in it with a sound 2.3 seconds later.
 * Whether content is active is the only record of the chest's state, and IsOpen reads just that.
 */
#include "battle/result/ResultChest.h"

#include "app/audio/IAudioService.h"
#include "app/kit/Locator.h"
#include "app/util/CommonExtensions.h"
#include "battle/result/BattleRewards.h"
#include "config/SoundNames.h"
#include "engine/core/Later.h"
#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"
#include "engine/graphics/SpriteSheet.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "ui/widgets/motion/Hop.h"

REFLECT(ResultChest, Component) {
    FIELDS(closed, open, content, amountText);
}

void ResultChest::Open(const BattleRewards& rewards) {
    GetObject()->SetActive(true);
    // If it were still active from the layout, IsOpen would report true before the reveal.
    content->SetActive(false);
    const std::string chest = rewards.IsJackpot() ? "result/jackpot" : "result/chest";
    closed->SetSprite(SpriteCatalogue::Get(chest));
    open->SetSprite(SpriteCatalogue::Get(chest + "-open"));
    constexpr double openingSeconds = 2.3;
    // The amount is worked out now and copied into the callback, so rewards doesn't have to live
    // until then.
    Later::Call(openingSeconds, {this, [this, amount = rewards.GetChestAmount()] { ShowContent(amount); }});
}

bool ResultChest::IsOpen() const {
    return content->IsActive();
}

void ResultChest::ShowContent(int amount) {
    content->SetActive(true);
    amountText->SetText("+" + CommonExtensions::FormatShortNumber(amount));
    Hop(amountText);
    if (auto* audio = Locator<IAudioService>::Instance()) audio->PlaySfxSound(SoundNames::Reward);
}
