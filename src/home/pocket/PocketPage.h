#pragma once

#include "engine/core/SceneObject.h"

#include <map>
#include <string>
#include <vector>

class BtnBase;

/// The page that a server's program builds, and the functions with which it does: Lua calls OrvoCreateText as
/// orvoCreateText. Each element has an id, under which a later one takes its place. One whose parent isn't
/// there lies on the page itself; a program makes that first, with OrvoCreatePopup. Places count from the
/// upper left, downwards.
class PocketPage : public Object {
public:
    /// Where the page will lie.
    void SetContainer(SceneObject* object) { container = object; }
    bool IsOpen() const { return mainPage; }
    void Clear();
    /// Before each run of a program: what is gone by now takes no room any more.
    void ResetCounts();
    bool IsVisible(const std::string& id) const;

    Event<const std::string&> onButton;
    /// A row of tabs, and the one that is open now.
    Event<const std::string&, const std::string&> onTab;

    void OrvoCreatePopup(const std::string& id, float width, float height);
    void OrvoCreateComponent(const std::string& id, const std::string& parentId, const std::string& groupId,
                             float width, float height);
    void OrvoCreateVericalScrollView(const std::string& id, const std::string& parentId, float width,
                                     float height);
    void OrvoCreateHorizontalScrollView(const std::string& id, const std::string& parentId, float width,
                                        float height);
    void OrvoCreateVerticalGroup(const std::string& id, const std::string& parentId,
                                 const std::string& groupId, int gap);
    void OrvoCreateHorizontalGroup(const std::string& id, const std::string& parentId,
                                   const std::string& groupId, int gap);
    void OrvoCreateText(const std::string& id, const std::string& parentId, const std::string& groupId,
                        const std::string& text, float width, float height, const std::string& size);
    void OrvoCreateTextInput(const std::string& id, const std::string& parentId, const std::string& groupId,
                             float width, float height, const std::string& size);
    void OrvoCreateImage(const std::string& id, const std::string& parentId, const std::string& groupId,
                         const std::string& imageName, float width, float height);
    void OrvoCreateRemoteImage(const std::string& id, const std::string& parentId, const std::string& groupId,
                               const std::string& url, float width, float height);
    void OrvoCreateGraph(const std::string& id, const std::string& parentId, const std::string& groupId,
                         float width, float height, const std::string& color, float corner);
    void OrvoCreateButton(const std::string& id, const std::string& parentId, const std::string& groupId,
                          float width, float height);
    void OrvoCreateIconButton(const std::string& id, const std::string& parentId, const std::string& groupId,
                              const std::string& imageName, float width, float height);
    /// The styles are action, confirm, info, cancel and give, the sizes big, medium and small, from 0 on.
    void OrvoCreatePresetButton(const std::string& id, const std::string& parentId,
                                const std::string& groupId, int style, int sizeIndex,
                                const std::string& label);
    void OrvoCreateNewsTabButton(const std::string& id, const std::string& parentId,
                                 const std::string& groupId, const std::string& label,
                                 const std::string& imageName, const std::string& selectedImageName,
                                 float width, float height);
    void OrvoCreateNewsTabGroup(const std::string& id, const std::string& parentId,
                                const std::string& groupId, const std::vector<std::string>& labels,
                                float height, int gap);
    void OrvoCreateNewsTabIconGroup(const std::string& id, const std::string& parentId,
                                    const std::string& groupId, int count, int gap);
    void OrvoGroupUpHzTab(const std::string& tabGroupId, const std::string& parentId,
                          const std::vector<std::string>& buttonIds, int gap, float offsetX, float offsetY);

    /// Only what can hold others is shown and hidden.
    void OrvoSetVisible(const std::string& id, bool visible);
    /// See TemplateAnchor.
    void OrvoGAlign(const std::string& id, int anchor);
    std::string OrvoGetText(const std::string& id);
    void OrvoSetText(const std::string& id, const std::string& text);

private:
    friend Reflection;
    struct Element {
        Ref<SceneObject> object;
        bool isContainer = false;
    };

    /// Throws when the page has no room for so many more.
    void CountTowardsLimits(int elements, std::size_t letters);
    /// False when there is nothing to be created. What had the id is gone.
    bool PrepareElementId(const std::string& id);
    void RegisterElement(const std::string& id, SceneObject& element, bool isContainer = false);
    SceneObject& ResolveContainer(const std::string& id) const;
    void AssignGroup(SceneObject& element, const std::string& groupId) const;
    SceneObject* Find(const std::string& id) const;
    BtnBase* FindButton(const std::string& id) const;

    void CreateGroup(const std::string& id, const std::string& parentId, const std::string& groupId, int gap,
                     bool isVertical);
    void CreateScroll(const std::string& id, const std::string& parentId, float width, float height,
                      bool isVertical);
    void ForwardClicks(BtnBase& button, const std::string& id);

    Ref<SceneObject> container;
    Ref<SceneObject> mainPage;
    std::map<std::string, Element> elementsById;
    /// Also those that were replaced in this run, since a program could go on for ever.
    int elementCount = 0;
    std::size_t letterCount = 0; ///< Letters.
};
