#pragma once

#include "engine/text/InputRules.h"

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

class TextLines;

/// The text of an input field while it is being edited: caret, selection, rules for what may be typed, and
/// the input method's unfinished text. Input fields call these functions for the player's keys, show
/// ShownText, and notify their listeners if a function that changes the text returns true. Positions count
/// 16-bit units and are never inside a character.
class TextEditor {
public:
    /// Where to move the caret, or how far to delete.
    enum class Step { Left, Right, WordLeft, WordRight, Up, Down, LineStart, LineEnd, TextStart, TextEnd };

    InputRules rules;
    char16_t mask = '*'; ///< shown for each unit of a password

    // Functions that change the text return whether listeners must be notified.
    const std::string& Text() const { return text; }
    int Length() const { return int(units.size()); }
    bool SetText(std::string_view value);
    /// Replaces the selection with what was typed, pasted or completed by the input method.
    bool Insert(std::string_view typed);
    /// Deletes the selection, or else the text from the caret to where `to` leads: Left is backspace.
    bool Delete(Step to);

    /// The selection is between anchor and focus, with the caret at the focus.
    int Anchor() const { return anchor; }
    int Focus() const { return focus; }
    bool HasSelection() const { return anchor != focus; }
    /// Does nothing while the input method is composing.
    void Select(int newAnchor, int newFocus);
    void SelectAll() { Select(0, Length()); }
    /// Selects the word at a position, for a double click.
    void SelectWord(int index);
    /// Moves the caret. `lines` are the lines in which the text is shown. Without them, only line breaks
    /// end a line.
    void Move(Step to, bool extendSelection = false, const TextLines* lines = nullptr);
    /// For copying and cutting. Always empty for a password.
    std::string SelectedText() const;

    /// Sets the input method's unfinished text, which is shown at the caret but isn't part of the
    /// text. `unfinished` is empty once the input method is done. `caret` counts 16-bit units in it;
    /// -1 means its end.
    void Compose(std::string_view unfinished, int caret = -1);
    bool IsComposing() const { return !composition.empty(); }
    std::string Composition() const;

    /// What the field shows: the text, masked for a password, with the unfinished text in place
    /// of the selection.
    const std::string& ShownText() const;
    /// The caret's position in ShownText.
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
    std::vector<uint8_t> starts; ///< 1 for each unit at which a character starts
    int anchor = 0;
    int focus = 0;
    std::optional<float> targetX; ///< the x position that the caret keeps while Up and Down are repeated
    std::u16string composition;
    int compositionCaret = 0;
    mutable std::string shown;
};
