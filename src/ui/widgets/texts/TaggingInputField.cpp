#include "ui/widgets/texts/TaggingInputField.h"

#include "app/util/CommonExtensions.h"
#include "engine/core/Inside.h"
#include "engine/core/Reflect.h"
#include "engine/data/Letters.h"
#include "engine/data/Regex.h"
#include "engine/ui/Button.h"
#include "engine/ui/InputField.h"
#include "engine/ui/LineGroup.h"
#include "engine/ui/ScrollView.h"
#include "ui/widgets/texts/AutoSizeMultiLineInputField_Legacy.h"
#include "ui/widgets/texts/Text.h"

#include <algorithm>
#include <limits>

using CommonExtensions::SetActive;

REFLECT(TaggingInputField, Component) {
    OPTIONAL(inputField, submitter);
    FIELDS(suggestionPanel, suggestionTextPrefab, maxSuggestions, selectTagByKeys);
}

void TaggingInputField::OnCreated() {
    if (!inputField) inputField = GetComponentInChildren<InputField>();
    if (!submitter) submitter = GetComponentInChildren<AutoSizeMultiLineInputField_Legacy>();
    // Added before the submitter's listener, since a key that picks a name mustn't send the text.
    if (inputField) inputField->onKey.Add(this, &TaggingInputField::OnKey);
}

void TaggingInputField::OnEnabled() {
    SetActive(suggestionTextPrefab, false);
    HideSuggestions();
    CommonExtensions::SetEnabled(submitter, true);
    if (inputField) inputField->onValueChanged.Set(this, &TaggingInputField::OnInputChanged);
}

void TaggingInputField::OnDisabled() {
    HideSuggestions();
    CommonExtensions::SetEnabled(submitter, false);
    if (inputField) inputField->onValueChanged.Remove(this, &TaggingInputField::OnInputChanged);
}

void TaggingInputField::HideSuggestions() {
    isTagging = false;
    SetActive(suggestionPanel, false);
}

void TaggingInputField::OnInputChanged(const std::string& text) {
    const auto tag = std::ranges::find_if(
        tagMap, [&](const auto& one) { return text.find(one.first) != std::string::npos; });
    if (tag == tagMap.end()) return HideSuggestions();
    currentTagChar = tag->first;
    const std::size_t place = text.rfind(currentTagChar);
    const std::string query = text.substr(place + currentTagChar.size());
    // A sign inside a word belongs to something else, such as an e-mail address.
    const bool beginsWord = place == 0 || text[place - 1] == ' ' || text[place - 1] == '\n';
    const bool isBlank = !query.empty() && Letters::Trim(query).empty();
    if (!beginsWord || isBlank) return HideSuggestions();
    isTagging = true;
    ShowSuggestions(query);
}

void TaggingInputField::ShowSuggestions(const std::string& query) {
    if (!suggestionPanel || !suggestionTextPrefab) return;
    suggestionPanel->DestroyChildren();
    suggestionItems.clear();
    for (const auto& [id, name] : tagMap[currentTagChar]) {
        const std::string_view beginning = Letters::Utf16Substring(name, 0, Letters::Utf16Length(query));
        if (!Letters::EqualIgnoringCase(beginning, query)) continue;
        SceneObject* line = suggestionTextPrefab->GetObject()->Copy(suggestionPanel);
        line->SetActive(true);
        Inside<Text>(*line).SetText(name);
        const std::string token = MakeToken(id, name);
        suggestionItems.push_back({.line = line->GetComponent<Text>(), .token = token});
        CommonExtensions::SetOnClick(line->GetComponent<Button>(),
                                     {this, [this, token] { OnSuggestionSelected(token); }});
        if (std::ssize(suggestionItems) >= maxSuggestions) break;
    }
    suggestionPanel->SetActive(true);
    currentSelectionIndex = -1;
    HighlightSelection();
}

void TaggingInputField::OnSuggestionSelected(const std::string& token) {
    const std::string& text = inputField->GetText();
    const std::size_t place = text.rfind(currentTagChar);
    if (place != std::string::npos) StartRoutine(ApplyTagText(text.substr(0, place) + token + " "));
    HideSuggestions();
}

/// Adds the id, unless the name contains it already: creatures' names do, after a "#".
std::string TaggingInputField::MakeToken(const std::string& id, const std::string& name) const {
    static const Regex blanks(R"(\s)"); // including the wide ones of Asian keyboards
    const std::string word = blanks.Replace(name, [](const Regex::Match&) { return std::string(); });
    const bool containsId = name.find('#') != name.npos;
    return currentTagChar + word + (containsId ? "" : "#" + id);
}

/// Picking a name takes the focus from the field. When the field regains it, it may select its whole text, so
/// the text is only set a frame later.
Routine TaggingInputField::ApplyTagText(std::string text) {
    inputField->SetText("");
    inputField->Activate();
    co_await NextFrame();
    inputField->SetText(text);
    inputField->SetCaretPosition(std::numeric_limits<int>::max());
}

/// Uses keys only while suggestions are shown. Otherwise, the field gets them.
void TaggingInputField::OnKey(Key key, bool& isUsed) {
    if (!isTagging || suggestionItems.empty()) return;
    if (key == Key::Escape || key == Key::Back) {
        HideSuggestions();
        isUsed = true;
    }
    if (!selectTagByKeys) return;
    if (key == Key::Down || key == Key::Up) {
        MoveSelection(key == Key::Down ? 1 : -1);
        isUsed = true;
    } else if (key == Key::Return && currentSelectionIndex >= 0) {
        ConfirmSelection();
        isUsed = true;
    }
}

void TaggingInputField::MoveSelection(int step) {
    // In a reversed list, the first name is at the bottom, next to the text.
    const auto* column = suggestionPanel->GetComponent<LineGroup>();
    if (column && column->reverse) step = -step;
    const int count = static_cast<int>(suggestionItems.size());
    // If nothing is selected (-1), a step back selects the last name, or the first one if there are only two.
    currentSelectionIndex = (currentSelectionIndex + step) % count;
    if (currentSelectionIndex < 0) currentSelectionIndex = count - 1;
    HighlightSelection();
}

void TaggingInputField::ConfirmSelection() {
    OnSuggestionSelected(suggestionItems[static_cast<std::size_t>(currentSelectionIndex)].token);
}

/// Highlights the selected line and scrolls to it, or to the first one if none is selected.
void TaggingInputField::HighlightSelection() {
    constexpr Color yellow = {1, 235 / 255.f, 4 / 255.f, 1};
    auto* scroll = suggestionPanel->GetComponentInParents<ScrollView>();
    for (int i = 0; i < std::ssize(suggestionItems); ++i) {
        Text* line = suggestionItems[static_cast<std::size_t>(i)].line;
        if (!line) continue;
        const bool isSelected = i == currentSelectionIndex;
        line->SetColor(isSelected ? yellow : Color());
        line->Set<&TextStyle::bold>(isSelected);
        if (scroll && i == std::max(currentSelectionIndex, 0)) scroll->Reveal(*line->GetRectTransform());
    }
}
