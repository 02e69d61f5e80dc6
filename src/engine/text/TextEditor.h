#pragma once

#include "engine/text/InputRules.h"

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

class TextLines;

/// The text of an input field while it is edited: caret, selection, rules for what may be typed, and the
/// input method's unfinished text. Input fields turn keys into these operations, show ShownText and tell
/// their listeners when an operation that changes the text returns true. Positions are 16-bit units, never
/// inside a character.
class TextEditor {
public:
    /// Where the caret goes or how far a deletion reaches.
    enum class Step { Left, Right, WordLeft, WordRight, Up, Down, LineStart, LineEnd, TextStart, TextEnd };

    InputRules rules;
    char16_t mask = '*'; ///< shown for every unit of a password

    // Operations that change the text return whether listeners are to be told.
    const std::string& Text() const { return text; }
    int Length() const { return int(units.size()); }
    bool SetText(std::string_view value);
    /// What was typed, pasted or finished by the input method, in place of the selection.
    bool Insert(std::string_view typed);
    /// Deletes the selection, or else from the caret to where the step leads: Left is backspace.
    bool Delete(Step to);

    /// The selection lies between anchor and focus; the caret stands at the focus.
    int Anchor() const { return anchor; }
    int Focus() const { return focus; }
    bool HasSelection() const { return anchor != focus; }
    /// Ignored while the input method composes.
    void Select(int newAnchor, int newFocus);
    void SelectAll() { Select(0, Length()); }
    /// The word at a position, for a double click.
    void SelectWord(int index);
    /// `lines` are those in which the text is shown; without them a line ends at a line break.
    void Move(Step to, bool extendSelection = false, const TextLines* lines = nullptr);
    /// For copying and cutting; always empty for a password.
    std::string SelectedText() const;

    /// The input method's unfinished text, shown at the caret without being part of the text; empty when it
    /// is done. `caret` counts 16-bit units within it, -1 means its end.
    void Compose(std::string_view unfinished, int caret = -1);
    bool IsComposing() const { return !composition.empty(); }
    std::string Composition() const;

    /// What a field shows: the text, masked for a password, with the unfinished text in place of the
    /// selection.
    const std::string& ShownText() const;
    /// The caret's position in it.
    int ShownCaret() const;

private:
    void SetCaret(int index);
    void InsertCharacter(std::u16string_view character, int& caret);
    void Erase(int from, int to);
    void OnUnitsChanged();

    int SnapToCharacter(int index) const;
    int Previous(int index) const { return SnapToCharacter(index - 1); }
    int Next(int index) const;
    int FindTarget(Step to, const TextLines* lines);
    int FindTargetOnLines(Step to, const TextLines& lines);

    std::u16string units;
    std::string text;
    std::vector<uint8_t> starts; ///< 1 for a unit where a character starts
    int anchor = 0;
    int focus = 0;
    std::optional<float> targetX; ///< where Up and Down aim while they follow one another
    std::u16string composition;
    int compositionCaret = 0;
    mutable std::string shown;
};
