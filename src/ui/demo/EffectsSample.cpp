/*
 * Runs a page for trying out transitions, a loading bar, a health bar and a long list. OnFrame
 * moves the two bars, while the four reflected methods start the other effects or set a new goal
 * for the health. The list asks GetCellView for its cells, so it needs its delegate before it is
 * loaded.
 */
#include "ui/demo/EffectsSample.h"

#include "app/util/CommonExtensions.h"
#include "engine/core/Clock.h"
#include "engine/core/Inside.h"
#include "engine/core/Reflect.h"
#include "engine/graphics/SpriteSheet.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "ui/widgets/motion/CommonUIEffect.h"
#include "ui/widgets/motion/LoadingBar.h"
#include "ui/widgets/motion/OpacityUIEffect.h"
#include "ui/widgets/motion/RotateUIEffect.h"

REFLECT(EffectsSample, Component) {
    FIELDS(card, arrow, details, loading, health, healthText, creatures, entryTemplate);
    METHODS(Next, Fold, Hit, Jump);
}

static constexpr int maxHp = 400;
static constexpr const char* classes[] = {"beast",   "bug",  "bird", "plant", "aquatic",
                                          "reptile", "mech", "dawn", "dusk"};

void EffectsSample::OnFirstFrame() {
    hp.SetImmediate(maxHp);
    creatures->delegate = this;
    creatures->ReloadData();
    card->TransitionIn();
}

void EffectsSample::OnFrame() {
    // Fills the bar within three seconds. It then stays full for a moment before it starts again.
    progress = std::fmod(progress + Clock::Delta() / 3, 1.2f);
    // Progress runs up to 1.2, so the part above 1 is the pause: 0.2 of three seconds, or 0.6
    // seconds.
    loading->SetProcess(std::min(progress, 1.0f));
    hp.Advance(Clock::Delta());
    const float shareLeft = static_cast<float>(hp.GetCurrentValue()) / maxHp;
    // The bar is shifted, not resized. At 400 its offset is 0, and at 310 it is -0.225 of its
    // width, which moves it to the left.
    CommonExtensions::SetAnchoredX(health, (shareLeft - 1) * health->GetSize().x);
    healthText->SetText(fmt::format("{} / {}", hp.GetCurrentValue(), maxHp));
}

DynamicScrollerCellView* EffectsSample::GetCellView(DynamicScroller& scroller, int index) {
    auto* cell = scroller.GetCellView(entryTemplate.Get(), index);
    // The nine pictures repeat: index 9 shows "beast" again, with the text "#10".
    const auto number = static_cast<std::size_t>(index) % std::size(classes);
    cell->GetObject()->Find("avatar")->GetComponent<Image>()->SetSprite(
        SpriteCatalogue::Get(std::string("avatars/") + classes[number]));
    Inside<Label>(*cell).SetText(fmt::format("#{}", index + 1));
    return cell;
}

void EffectsSample::Next() {
    card->TransitionOut({this, [this] { card->TransitionIn(); }});
}

void EffectsSample::Fold() {
    isFolded = !isFolded;
    arrow->RotateOnce(isFolded ? 0 : 90, isFolded ? 90 : 0, 0.25f);
    details->SetVisibility(!isFolded, 0.25f);
}

void EffectsSample::Hit() {
    // Counts from the target, not from the value shown, so quick hits add up during the animation.
    // The targets go 400, 310, 220, 130, 40 and then back to 400.
    hp.AnimateTo(hp.GetTargetValue() < 90 ? maxHp : hp.GetTargetValue() - 90, 0.5f);
}

void EffectsSample::Jump() {
    // The remainder keeps the target inside the list: 0, 3457, 6914, then 10371 becomes 371.
    jumpTarget = (jumpTarget + 3'457) % GetCellCount(*creatures);
    creatures->JumpToDataIndex(jumpTarget, 0.5f);
}
