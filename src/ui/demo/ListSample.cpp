#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"
#include "engine/graphics/SpriteSheet.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/RecyclingList.h"

/// Fills the lists of sample screens, with numbered entries or by repeating some texts and pictures. If
/// `other` is set, it is the template of every fifth entry.
class ListSample : public Component, public IListSource {
public:
    SceneObject* GetCell(RecyclingList& from, int index) override {
        const bool isOther = other && index % 5 == 3;
        SceneObject* cell = from.Take(isOther ? other.Get() : entry.Get());
        auto* text = cell->GetComponentInChildren<Label>();
        text->SetText(texts.empty() ? fmt::format("Entry {}", index + 1) : texts[index % texts.size()]);
        SceneObject* picture = pictures.empty() ? nullptr : cell->Find("picture");
        if (picture) {
            const std::string& name = pictures[index % pictures.size()];
            picture->GetComponent<Image>()->SetSprite(SpriteCatalogue::Get(name));
        }
        return cell;
    }

    Ref<RecyclingList> list;
    Ref<SceneObject> entry;
    Ref<SceneObject> other;
    std::vector<std::string> texts;
    std::vector<std::string> pictures;
    int count = 5000;

protected:
    void OnFirstFrame() override { list->Show(this, count); }
};

REFLECT(ListSample, Component) {
    FIELDS(list, entry, texts, pictures, count);
    OPTIONAL(other);
}
