#pragma once

#include "engine/ui/Selectable.h"

#include <string>
#include <vector>

class Label;

/// A choice from a list that opens above everything else. The options are texts with markup, so they can show
/// icons too: "<sprite name=icons/language-en> English". In the open list arrows lead to an option and Return
/// takes it.
class Dropdown : public Selectable, public IPointerClick, public ISubmit {
public:
    /// The number of the chosen option.
    int GetValue() const { return value; }
    void SetValue(int index);
    void SetValueSilently(int index);

    const std::vector<std::string>& GetOptions() const { return options; }
    /// The choice moves to the last option where there are fewer, which is told.
    void SetOptions(std::vector<std::string> texts);

    Event<int> onValueChanged;

    /// Shows the chosen option.
    Ref<Label> label;
    /// What opens is a copy of this object, which is switched off. It holds a ScrollView, and the first
    /// object in that one's content is the pattern of an entry: a Toggle with a Label.
    Ref<SceneObject> list;

    /// How many entries are seen at once; 0 for as many as there is room for.
    int visibleEntries = 0;

    void Open();
    void Close();
    bool IsOpen() const { return overlay; }

    void OnPointerClick(const PointerEvent&) override { Open(); }
    bool NeedsRest() const override { return false; }
    void OnSubmit() override { Open(); }
    bool OnKeyInput(const InputEvent& event) override;

protected:
    void OnFieldsSet() override;
    void OnDisabled() override;
    /// An entry of the open list shows its option.
    virtual void OnEntryMade([[maybe_unused]] int index, [[maybe_unused]] SceneObject& entry) {}

private:
    friend Reflection;

    void Pick(int index);
    void UpdateLabel();
    void FillList(SceneObject& opened);
    void PlaceList(RectTransform& opened, float wantedHeight) const;
    void Highlight(int index);

    std::vector<std::string> options;
    int value = 0;
    /// The option that is marked in the open list.
    int highlighted = 0;
    /// Fills the screen behind the open list and closes it when it is touched.
    Ref<SceneObject> overlay;
};
