#pragma once

#include "engine/core/SceneObject.h"

#include <map>
#include <string>
#include <vector>

class BtnBase;

/// A page that is built by a Lua program from the server. The program calls the functions below that begin
/// with "Orvo", such as OrvoCreateText as orvoCreateText.
///
/// The program first creates the page itself with OrvoCreatePopup. Each element has an id, and replaces an
/// older element with the same id. If its parent doesn't exist or can't contain others, the element is placed
/// directly on the page. Positions are measured from the upper left corner, with y pointing down.
class PocketPage : public Object {
public:
    /// Sets the object in which the page will be created.
    void SetContainer(SceneObject* object) { container = object; }
    bool IsOpen() const { return mainPage; }
    void Clear();
    /// Call this before each run of a program. Elements from earlier runs keep counting towards the limits
    /// if they still exist.
    void ResetCounts();
    bool IsVisible(const std::string& id) const;

    Event<const std::string&> onButton;
    /// Gets the id of a row of tabs, and the selected tab, such as "tab-2".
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
    /// The styles are 0 for action, 1 for confirm, 2 for info, 3 for cancel and 4 for give. The sizes are 0
    /// for big, 1 for medium and 2 for small.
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

    /// Only works for elements that can contain others.
    void OrvoSetVisible(const std::string& id, bool visible);
    /// `anchor` is a TemplateAnchor.
    void OrvoGAlign(const std::string& id, int anchor);
    std::string OrvoGetText(const std::string& id);
    void OrvoSetText(const std::string& id, const std::string& text);

private:
    friend Reflection;
    struct Element {
        Ref<SceneObject> object;
        bool isContainer = false;
    };

    struct Amount {
        int elements = 0;
        std::size_t letters = 0;
    };
    /// Adds to the page's counts. Throws if that exceeds a limit.
    void CountTowardsLimits(const Amount& added);
    /// Destroys the old element with this id. Returns false if the id is empty and can't be used.
    bool PrepareElementId(const std::string& id);
    void RegisterElement(const std::string& id, SceneObject& element);
    /// The same for an element that can contain others.
    void RegisterContainer(const std::string& id, SceneObject& element);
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
    /// Includes elements that were replaced during this run, since a program could replace them forever.
    int elementCount = 0;
    std::size_t letterCount = 0;
};
