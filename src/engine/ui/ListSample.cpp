/*
 * Acts as the source of a recycling list: on the first frame it hands itself and the entry count
 * to the list, and GetCell fills a cell for an index.
 */
#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"
#include "engine/ui/Label.h"
#include "engine/ui/RecyclingList.h"

/// Fills the lists of sample views: numbered entries, and every fifth of another kind.
class ListSample : public Component, public IListSource {
public:
    SceneObject* GetCell(RecyclingList& from, int index) override {
        Label* text = from.Take(index % 5 == 3 ? other.Get() : entry.Get())->GetComponentInChildren<Label>();
        text->SetText(fmt::format("Entry {}", index + 1));
        // The cell is found as the label's parent, so both templates need their label directly
        // below the root.
        return text->GetObject()->GetParent();
    }

    Ref<RecyclingList> list;
    Ref<SceneObject> entry;
    Ref<SceneObject> other;
    int count = 5000;

protected:
    void OnFirstFrame() override { list->Show(this, count); }
};

REFLECT(ListSample, Component) {
    FIELDS(list, entry, other, count);
}
