/*
 * Gives selectors and sliders fixed sample values and opens three variants of one text prompt.
 * Most start values are applied in OnFirstFrame; the name override of `purity` is already set on
 * creation. AskName, AskPassword and AskLines only describe a prompt, while Ask shows it and
 * remembers both the view and its data. Refuse relies on that pair, since it changes the
 * remembered data and sets up the same view again.
 */
#include "app/util/CommonExtensions.h"
#include "config/ViewNames.h"
#include "engine/core/Reflect.h"
#include "engine/graphics/SpriteSheet.h"
#include "ui/framework/UIManager.h"
#include "ui/widgets/CommonPromt.h"
#include "ui/widgets/EnumSelector.h"
#include "ui/widgets/QuantitySelector.h"
#include "ui/widgets/SoundSlider.h"
#include "ui/widgets/StepSlider.h"

/// Fills the screen of choices and opens the dialogs that it is there to show.
class ChoicesSample : public Component {
public:
    void AskName() {
        Ask({.characterLimit = 20,
             .title = "locid.sample.ask.title",
             .button = "locid.sample.save",
             .placeholder = "locid.sample.ask.hint"});
    }
    // The prompt has to stay open after a submit, because Refuse sets up the same view again to
    // show its warning.
    void AskPassword() {
        Ask({.closable = true,
             .hideOnSubmit = false,
             .title = "locid.sample.ask.title",
             .message = "locid.sample.ask.msg",
             .button = "locid.sample.save",
             .placeholder = "locid.sample.ask.hint",
             .onSubmit = {this, &ChoicesSample::Refuse}});
    }
    void AskLines() {
        Ask({.closable = true,
             .lines = 3,
             .title = "locid.sample.ask.title",
             .button = "locid.sample.save",
             .placeholder = "locid.sample.ask.hint"});
    }

    Ref<EnumSelector> speedChoice;
    Ref<EnumSelector> classChoice;
    Ref<EnumSelector> lockedChoice;
    Ref<QuantitySelector> fewChoice;
    Ref<QuantitySelector> manyChoice;
    Ref<SoundSlider> volume;
    Ref<StepSlider> purity;

protected:
    void OnCreated() override { purity->overrideNames = {{0, "locid.any"}}; }

    void OnFirstFrame() override {
        speedChoice->Setup({{"1"}, {"2"}, {"3"}}, 0);
        std::vector<OptionData> classes;
        // The size is read before the entry is added, so the names are numbered from 0: beast gets
        // locid.class.0 and mech gets locid.class.6.
        for (const char* name : {"beast", "bug", "bird", "plant", "aquatic", "reptile", "mech"})
            classes.push_back({fmt::format("locid.class.{}", classes.size()),
                               SpriteCatalogue::Get(std::string("avatars/") + name)});
        classChoice->Setup(classes, 4);
        lockedChoice->Setup(classes, 5);
        lockedChoice->SetInteractable(false);
        fewChoice->Setup(1, 1, 5, 1, false);
        manyChoice->Setup(125'000, 10, 999'999, 10, false);
        volume->SyncValue(70);
    }

private:
    BaseUIView* Ask(const CommonPromt::ViewData& data) {
        shown = dynamic_cast<CommonPromt*>(
            UIManager::Instance()->Show(ViewNames::CommonPromt, {.initData = data}));
        question = data;
        return shown;
    }

    // Passes the whole remembered data again, not just the warning, so the title, the button and
    // `onSubmit` stay as they were and the next submit ends up here too. The entered text becomes
    // the default value, so that it isn't lost.
    void Refuse(const std::string& text) {
        question.warning = "locid.sample.ask.wrong";
        question.defaultValue = text;
        shown->Setup(question);
    }

    Ref<CommonPromt> shown;
    CommonPromt::ViewData question;
};

REFLECT(ChoicesSample, Component) {
    FIELDS(speedChoice, classChoice, lockedChoice, fewChoice, manyChoice, volume, purity);
    METHODS(AskName, AskPassword, AskLines);
}
