#pragma once

#include "engine/core/Component.h"
#include "engine/core/OrderedMap.h"
#include "engine/graphics/InputEvent.h"

#include <string>
#include <vector>

class AutoSizeMultiLineInputField_Legacy;
class InputField;
class Text;

/// Helps to mention others in an input field. If the player types a sign such as "@" and the start of a name,
/// a list suggests the names that match. Picking one, by finger or by keys, inserts "@Name#id ".
class TaggingInputField : public Component {
public:
    /// For each sign, the names that can be mentioned with it, by id.
    using TagMap = OrderedMap<std::string, OrderedMap<std::string, std::string>>;
    TagMap tagMap;
    void Setup(TagMap map) { tagMap = std::move(map); }

    int maxSuggestions = 8;
    /// Whether names can be picked with the arrow keys and Return.
    bool selectTagByKeys = true;

    // By default, the first ones on the object or below it.
    Ref<InputField> inputField;
    /// Enabled and disabled together with this component.
    Ref<AutoSizeMultiLineInputField_Legacy> submitter;
    Ref<SceneObject> suggestionPanel;
    /// The template for the lines of the list. It has a button.
    Ref<Text> suggestionTextPrefab;

protected:
    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override;

private:
    friend Reflection;

    void OnInputChanged(const std::string& text);
    void ShowSuggestions(const std::string& query);
    void HideSuggestions();
    void OnSuggestionSelected(const std::string& token);
    std::string MakeToken(const std::string& id, const std::string& name) const;
    Routine ApplyTagText(std::string text);

    void OnKey(Key key, bool& isUsed);
    void MoveSelection(int step);
    void ConfirmSelection();
    void HighlightSelection();

    struct Suggestion {
        Ref<Text> line;
        std::string token; ///< The text to insert.
    };

    /// Whether the text ends with the start of a mention.
    bool isTagging = false;
    std::string currentTagChar;
    std::vector<Suggestion> suggestionItems;
    /// The suggestion that is selected by keys; -1 if none is.
    int currentSelectionIndex = -1;
};
