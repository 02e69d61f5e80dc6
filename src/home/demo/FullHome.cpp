/*
 * Tops up the home screen with placeholder buttons and pins while the home view is the current
 * one. In each frame, the sample component gets that view from UIManager and passes its object to
 * Fill. Fill compares the children that a holder already has with the number it should have and
 * adds the missing ones, so it can be called repeatedly.
 */
#include "home/demo/FullHome.h"

#include "config/ViewNames.h"
#include "economy/wheel/WheelButton.h"
#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"
#include "engine/ui/WidgetParts.h"
#include "ui/framework/UIHelper.h"
#include "ui/framework/UIManager.h"
#include "ui/widgets/choices/AlertNumberController.h"

namespace {

struct Place {
    const char* name;
    std::vector<const char*> icons;
};

const Place buttons[] = {{"topRight", {"settings", "mail"}},
                         {"leftEdge", {"bell", "wheel", "calendar", "medal", "trophy"}},
                         {"rightEdge", {"friends", "chat", "guild"}}};

void SetIcon(SceneObject& button, const char* icon) {
    button.Find("Icon")->GetComponent<Image>()->SetSprite(SpriteCatalogue::Get(std::string("icons/") + icon));
}

void AddButton(SceneObject& place, const char* icon, int number) {
    SceneObject* button = UIHelper::New("Components/HomeButton", &place);
    SetIcon(*button, icon);
    button->GetComponentInChildren<AlertNumberController>(true)->SetNumber(number);
}

} // namespace

void FullHome::Fill(SceneObject& home) {
    for (const Place& place : buttons) {
        SceneObject* holder = home.Find(place.name);
        // Counting starts at the existing children: if "leftEdge" already has 2 buttons, just the
        // icons at indices 2 to 4 are added, which are calendar, medal and trophy.
        for (std::size_t i = holder->GetChildren().size(); i < place.icons.size(); ++i) {
            // Indices 0 to 4 give 0, 7, 28, 63 and 112.
            const auto alerts = static_cast<int>(i * i * 7); // badges with one, two and three digits
            AddButton(*holder, place.icons[i], alerts);
        }
    }
    SceneObject* pins = LayoutUtil::FindDeep(&home, "pinButtons");
    pins->SetActive(true);
    for (const char* icon : {"map", "tower", "trophy", "shield"}) {
        // The limit counts pins that were there before: with three in place, map and tower are
        // added, and then the loop stops.
        if (pins->GetChildren().size() >= 5) break;
        SetIcon(*UIHelper::New("Components/HomePin", pins), icon);
    }
    LayoutUtil::FindDeep(&home, "invalidVexos")->SetActive(true);
}

/// Fills the home in the HomePlaces scene.
class HomePlacesSample : public Component {
protected:
    void OnCreated() override { WheelButton::firstTimeShown = true; } // or the wheel would cover the buttons
    void OnFrame() override {
        const BaseUIView* home = UIManager::Instance()->GetCurrentView();
        if (!home || home->GetViewProperty().Name != ViewNames::HomeCentre) return;
        FullHome::Fill(*home->GetObject()); // in every frame, since some elements hide themselves again
    }
};

REFLECT(HomePlacesSample, Component) {}
