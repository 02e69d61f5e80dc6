#pragma once

#include "engine/core/Component.h"
#include "engine/core/OrderedMap.h"
#include "engine/graphics/InputEvent.h"

#include <string>
#include <vector>

class AutoSizeMultiLineInputField_Legacy;
class InputField;
class Text;

/// Helps to mention others in an input field: after a sign such as "@" a list shows whose names begin with
/// what follows, and a pick by finger or by keys puts "@Name#id " in its place.
class TaggingInputField : public Component {
public:
    /// For each sign what can be mentioned with it: the shown names by their ids.
    using TagMap = OrderedMap<std::string, OrderedMap<std::string, std::string>>;
    TagMap tagMap;
    void Setup(TagMap map) { tagMap = std::move(map); }

    int maxSuggestions = 8;
    /// Whether the arrow keys and Return choose from the list.
    bool selectTagByKeys = true;

    // The first below the object when unset. The submitter is switched on and off with this.
    Ref<InputField> inputField;
    Ref<AutoSizeMultiLineInputField_Legacy> submitter;
    Ref<SceneObject> suggestionPanel;
    /// What a line of the list is copied from, with a button on it.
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
        std::string token; ///< What a pick puts into the text.
    };

    /// The text ends with the beginning of a mention.
    bool isTagging = false;
    std::string currentTagChar;
    std::vector<Suggestion> suggestionItems;
    /// By keys; -1 for none.
    int currentSelectionIndex = -1;
};
