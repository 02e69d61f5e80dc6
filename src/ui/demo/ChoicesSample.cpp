/*
 * Sets up a page of selectors, sliders, filter tags and class checkboxes with fixed values. The
 * selectors and sliders exist already and are only configured here, while the tags and checkboxes
 * are created under `partTags` and `classes`. Nothing reads the choices back.
 */
#include "engine/core/Reflect.h"
#include "engine/graphics/SpriteSheet.h"
#include "models/creatures/PartData.h"
#include "ui/cards/FilterPartTag.h"
#include "ui/creatures/ClassCheckbox.h"
#include "ui/framework/UIHelper.h"
#include "ui/goods/CurrencyAmountSelector.h"
#include "ui/widgets/choices/EnumSelector.h"
#include "ui/widgets/choices/QuantitySelector.h"
#include "ui/widgets/choices/SoundSlider.h"
#include "ui/widgets/choices/StepSlider.h"
#include "ui/widgets/lists/FlowLayoutElement.h"

/// Fills the Widgets scene's page of choices.
class ChoicesSample : public Component {
public:
    Ref<EnumSelector> speedChoice;
    Ref<EnumSelector> classChoice;
    Ref<EnumSelector> lockedChoice;
    Ref<QuantitySelector> fewChoice;
    Ref<QuantitySelector> manyChoice;
    Ref<CurrencyAmountSelector> amountChoice;
    Ref<SoundSlider> volume;
    Ref<StepSlider> purity;
    Ref<SceneObject> partTags;
    Ref<SceneObject> classes;

protected:
    // Uses `purity` earlier than the other refs, so this one must be set by the time of creation.
    // The name replaces the one shown for the value 0.
    void OnCreated() override { purity->overrideNames = {{0, "locid.any"}}; }

    void OnFirstFrame() override {
        speedChoice->Setup({{"1"}, {"2"}, {"3"}}, 0);
        std::vector<OptionData> options;
        // The number in the text's key is the count of options added so far: "beast" gets
        // locid.class.0 and "mech" locid.class.6.
        for (const char* name : {"beast", "bug", "bird", "plant", "aquatic", "reptile", "mech"})
            options.push_back({fmt::format("locid.class.{}", options.size()),
                               SpriteCatalogue::Get(std::string("avatars/") + name)});
        // Positions in the list of names above, counted from 0. They must change with its order.
        constexpr int aquatic = 4, reptile = 5;
        classChoice->Setup(options, aquatic);
        lockedChoice->Setup(options, reptile);
        lockedChoice->SetInteractable(false);
        // The numbers are the quantity, its minimum and maximum, and what the reset button restores.
        constexpr bool notifies = false;
        fewChoice->Setup(1, 1, 5, 1, notifies);
        manyChoice->Setup(125'000, 10, 999'999, 10, notifies);
        // The start lies nine steps of 500 above the minimum.
        constexpr int minimum = 0, step = 500, start = 4'500;
        amountChoice->Setup({CurrencyId::mvkx_ex, 12'345}, minimum, step, start);
        volume->SyncValue(70);
        AddFilters();
    }

private:
    void AddFilters() {
        // The tag at 2 shows a "back" with the other part id, and the tags at 1 and 3 are switched
        // on.
        for (int i = 0; i < 5; ++i) {
            auto* tag = UIHelper::New<FilterPartTag>("Components/FilterPartTag", partTags);
            PartData part;
            part.partId = i == 2 ? "sample-long" : "sample-short";
            part.characterClass = static_cast<CharacterClass>(i);
            part.type = i == 2 ? "back" : "tail";
            tag->SetInfo(part);
            tag->SetOn(i % 2 == 1);
        }
        // Includes `none` itself, so there is a checkbox for having no class too. It counts on the
        // values running from 0 to `none` without gaps. The even ones start ticked.
        for (int i = 0; i <= static_cast<int>(CharacterClass::none); ++i)
            UIHelper::New<ClassCheckbox>("Components/ClassCheckbox", classes)
                ->SetInfo(static_cast<CharacterClass>(i), i % 2 == 0);
    }
};

REFLECT(ChoicesSample, Component) {
    FIELDS(speedChoice, classChoice, lockedChoice, fewChoice, manyChoice, amountChoice, volume, purity,
           partTags, classes);
}
