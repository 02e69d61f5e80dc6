#pragma once

#include "engine/ui/Selectable.h"

#include <string>
#include <vector>

class Label;

/// Lets the player choose from a list that opens on top of everything else. Options may contain markup, for
/// instance for icons: "<sprite name=icons/language-en> English". In the open list the arrow keys highlight
/// an option and Return chooses it.
class Dropdown : public Selectable, public IPointerClick, public ISubmit {
public:
    /// Index of the chosen option.
    int GetValue() const { return value; }
    void SetValue(int index);
    void SetValueSilently(int index);

    const std::vector<std::string>& GetOptions() const { return options; }
    /// May change the choice if there are fewer options than before, and then raises onValueChanged.
    void SetOptions(std::vector<std::string> texts);

    Event<int> onValueChanged;

    /// Shows the chosen option.
    Ref<Label> label;
    /// The template of the open list, an inactive object that contains a ScrollView. The first object in the
    /// view's content is the template of an entry: a Toggle with a Label.
    Ref<SceneObject> list;

    /// Number of entries that are visible at once; 0 for as many as fit on the screen.
    int visibleEntries = 0;

    void Open();
    void Close();
    bool IsOpen() const { return overlay; }

    void OnPointerClick(const PointerEvent&) override { Open(); }
    bool IgnoresHastyInput() const override { return false; }
    void OnSubmit() override { Open(); }
    bool OnKeyInput(const InputEvent& event) override;

protected:
    void OnFieldsSet() override;
    void OnDisabled() override;
    /// Called for each entry of the open list once its label is set.
    virtual void OnEntryCreated([[maybe_unused]] int index, [[maybe_unused]] SceneObject& entry) {}

private:
    friend Reflection;

    void Pick(int index);
    void UpdateLabel();
    void FillList(SceneObject& opened);
    void PlaceList(RectTransform& opened, float wantedHeight) const;
    void Highlight(int index);

    std::vector<std::string> options;
    int value = 0;
    /// Index of the highlighted option in the open list.
    int highlighted = 0;
    /// Fills the screen behind the open list. A click on it closes the list.
    Ref<SceneObject> overlay;
};
