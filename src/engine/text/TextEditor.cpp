/*
 * Edits text as UTF-16 in `units` and keeps a UTF-8 copy in `text`. The selection reaches from
 * `anchor` to `focus`, in either order, and is a mere caret if they are equal. Each change of
 * `units` must end with OnUnitsChanged, which renews the copy and the character starts and brings
 * both positions back into range. An unfinished composition stays out of `units`; ShownText mixes
 * it in, and Delete, Select and Move do nothing in the meantime.
 */
#include "engine/text/TextEditor.h"

#include "engine/text/TextLines.h"
#include "engine/text/Utf16.h"

#include <algorithm>
#include <limits>

namespace {

bool IsLineControl(char16_t unit) {
    return unit == '\n' || unit == '\t' || unit == '\v';
}

enum class CharacterKind { Blank, Mark, Letter };

CharacterKind GetKind(char16_t unit) {
    // The wide blank must be tested here, because everything from 0x80 counts as a letter below.
    // That includes both halves of a surrogate pair, so a word never ends inside one.
    if (unit <= ' ' || unit == 0x3000) return CharacterKind::Blank;
    const bool isLetter = unit >= 0x80 || (unit >= '0' && unit <= '9') || (unit >= 'a' && unit <= 'z') ||
                          (unit >= 'A' && unit <= 'Z') || unit == '_';
    return isLetter ? CharacterKind::Letter : CharacterKind::Mark;
}

} // namespace

void TextEditor::OnUnitsChanged() {
    Utf16::ToUtf8(units, text);
    Utf16::FindClusters(units, starts);
    // Needs the new `starts`, so this can't come before FindClusters.
    anchor = SnapToCharacter(anchor);
    focus = SnapToCharacter(focus);
    targetX.reset();
}

void TextEditor::SetCaret(int index) {
    anchor = index;
    focus = index;
}

bool TextEditor::SetText(std::string_view value) {
    if (value == text) return false;
    std::u16string wanted = Utf16::From(value);
    std::erase_if(wanted,
                  [&](char16_t unit) { return unit == 0 || (!rules.IsMultiLine() && IsLineControl(unit)); });

    // A character that the limit would split is left out.
    std::vector<uint8_t> characterStarts;
    Utf16::FindClusters(wanted, characterStarts);
    // With a limit of 3, "ab" followed by a surrogate pair has 4 units. Position 3 is inside the
    // pair, so `end` goes back to 2 and "ab" remains.
    if (size_t end = size_t(rules.GetMaxLength()); end < wanted.size()) {
        while (end > 0 && !characterStarts[end]) --end;
        wanted.resize(end);
    }
    if (rules.ChecksCharacters()) {
        units.clear();
        for (size_t at = 0; at < wanted.size();) {
            // Each code point is checked against those accepted so far. The result may be another
            // code point, or 0 if it is refused.
            const char32_t character = rules.Check(units, int(units.size()), Utf16::Next(wanted, at));
            if (character) Utf16::Append(units, character);
        }
        SetCaret(int(units.size())); // as if the player had typed these characters
    } else {
        units = std::move(wanted); // the caret stays where it is, unless the text is now too short
    }
    OnUnitsChanged();
    return true;
}

bool TextEditor::Insert(std::string_view typed) {
    composition.clear();
    if (rules.readOnly || typed.empty()) return false;
    const std::u16string added = Utf16::From(typed);
    std::vector<uint8_t> characterStarts;
    Utf16::FindClusters(added, characterStarts);
    characterStarts.push_back(1); // ends the last character

    const std::u16string before = units;
    const int from = std::min(anchor, focus);
    int caret = from;
    // The selection goes first, so that its length is available to the new text under the limit.
    units.erase(size_t(from), size_t(std::abs(anchor - focus)));
    size_t end = 0;
    for (size_t first = 0; first < added.size(); first = end) {
        end = first + 1;
        while (!characterStarts[end]) ++end;
        // Stops at the first character that doesn't fit, even if a shorter one follows.
        if (int(units.size() + end - first) > rules.GetMaxLength()) break;
        InsertCharacter(std::u16string_view(added).substr(first, end - first), caret);
    }
    // OnUnitsChanged hasn't run yet, so restoring `units` is enough: `text`, `starts` and the
    // selection still match it.
    if (caret == from) { // nothing was accepted, so the selected text stays
        units = before;
        return false;
    }
    SetCaret(caret);
    OnUnitsChanged();
    // Typing "a" over a selected "a" returns false, although the caret has moved.
    return units != before;
}

/// Inserts what the rules allow of a character, which may have several code points, and moves the
/// caret behind it.
void TextEditor::InsertCharacter(std::u16string_view character, int& caret) {
    for (size_t at = 0; at < character.size();) {
        char32_t codePoint = Utf16::Next(character, at);
        if (codePoint == '\r') {
            if (character.size() > 1) continue; // "\r\n" is one character
            codePoint = '\n';
        }
        const bool isControl = codePoint < ' ' || codePoint == 0x7F;
        // In a single line, pasted line breaks and tabs are dropped; with several lines, other
        // control characters still are.
        if (isControl && !(rules.IsMultiLine() && IsLineControl(char16_t(codePoint)))) continue;
        codePoint = rules.Check(units, caret, codePoint);
        if (codePoint == 0) continue;
        std::u16string inserted;
        Utf16::Append(inserted, codePoint);
        units.insert(size_t(caret), inserted);
        caret += int(inserted.size());
    }
}

void TextEditor::Erase(int from, int to) {
    if (from > to) std::swap(from, to);
    units.erase(size_t(from), size_t(to - from));
    SetCaret(from);
    OnUnitsChanged();
}

bool TextEditor::Delete(Step to) {
    if (rules.readOnly || IsComposing()) return false;
    // If there is a selection, `to` doesn't matter. Otherwise this erases up to where the step
    // leads, such as a whole word for WordLeft. No layout is passed, so line steps go by line
    // breaks, not by wrapped lines.
    const int other = HasSelection() ? anchor : SnapToCharacter(FindTarget(to, nullptr));
    if (other == focus) return false;
    Erase(other, focus);
    return true;
}

int TextEditor::SnapToCharacter(int index) const {
    // The end of the text is a valid position but has no entry in `starts`, hence the check
    // against Length() in the loop.
    index = std::clamp(index, 0, Length());
    while (index > 0 && index < Length() && !starts[size_t(index)]) --index;
    return index;
}

int TextEditor::Next(int index) const {
    if (index < Length()) ++index;
    while (index < Length() && !starts[size_t(index)]) ++index;
    return index;
}

void TextEditor::Select(int newAnchor, int newFocus) {
    if (IsComposing()) return;
    anchor = SnapToCharacter(newAnchor);
    focus = SnapToCharacter(newFocus);
    targetX.reset();
}

void TextEditor::SelectWord(int index) {
    if (units.empty()) return;
    // An index at or behind the end selects the last word: in "foo bar", 7 becomes 6 and the
    // selection is 4 to 7.
    int first = SnapToCharacter(std::min(index, Length() - 1));
    int end = first;
    const CharacterKind kind = GetKind(units[size_t(first)]);
    while (first > 0 && GetKind(units[size_t(first) - 1]) == kind) --first;
    while (end < Length() && GetKind(units[size_t(end)]) == kind) ++end;
    Select(first, end);
}

void TextEditor::Move(Step to, bool extendSelection, const TextLines* lines) {
    if (IsComposing()) return;
    // Up and Down in a row keep aiming at the same x, so the caret returns to its column after
    // crossing a short line.
    if (to != Step::Up && to != Step::Down) targetX.reset();
    // Left and Right then go to an edge of the selection, not one character further: from 2 to 5,
    // Right leads to 5.
    const bool leavesSelection = HasSelection() && !extendSelection;
    int target;
    if (leavesSelection && to == Step::Left) {
        target = std::min(anchor, focus);
    } else if (leavesSelection && to == Step::Right) {
        target = std::max(anchor, focus);
    } else {
        target = FindTarget(to, lines);
    }
    focus = SnapToCharacter(target);
    if (!extendSelection) anchor = focus;
}

int TextEditor::FindTarget(Step to, const TextLines* lines) {
    const auto kindAt = [&](int index) { return GetKind(units[size_t(index)]); };
    int at = focus;
    switch (to) {
    case Step::Left:
        return Previous(focus);
    case Step::Right:
        return Next(focus);
    case Step::WordLeft:
        while (at > 0 && kindAt(at - 1) == CharacterKind::Blank) --at;
        // In "foo bar", WordLeft leads from 7 to 4, and from there over the blank to 0.
        if (at > 0) --at; // the word's last character, which decides what belongs to the word
        while (at > 0 && kindAt(at - 1) == kindAt(at)) --at;
        return at;
    case Step::WordRight:
        while (at < Length() && kindAt(at) == kindAt(focus)) ++at;
        while (at < Length() && kindAt(at) == CharacterKind::Blank) ++at;
        return at;
    case Step::TextStart:
        return 0;
    case Step::TextEnd:
        return Length();
    default:
        break;
    }
    if (lines) return FindTargetOnLines(to, *lines);
    // Without a layout, lines only end at line breaks. If there is none before the caret, npos + 1 is 0.
    if (to == Step::LineStart || to == Step::Up)
        return focus == 0 ? 0 : int(units.rfind(u'\n', size_t(focus) - 1) + 1);
    // LineEnd and Down get here. Without a further line break, find returns npos, the largest
    // value, so the minimum is the text's length.
    return int(std::min(units.find(u'\n', size_t(focus)), units.size()));
}

int TextEditor::FindTargetOnLines(Step to, const TextLines& lines) {
    const int line = lines.LineOf(focus);
    const auto indexAt = [&](int aimed, float x) {
        const TextLine& place = lines[aimed];
        // Aims at the middle of the line's height, so that the point lies within this line and not
        // on the border to a neighbour.
        return lines.IndexAt({x, (place.top + place.bottom) / 2});
    };
    constexpr float Far = std::numeric_limits<float>::max();
    if (to == Step::LineStart) return indexAt(line, -Far);
    if (to == Step::LineEnd) return indexAt(line, Far);
    if (!targetX) targetX = lines.CaretAt(focus).x;
    const int aimed = line + (to == Step::Down ? 1 : -1);
    // Up from the first line leads to the start of the text, and Down from the last one to its
    // end.
    if (aimed < 0) return 0;
    return aimed < int(lines.size()) ? indexAt(aimed, *targetX) : Length();
}

std::string TextEditor::SelectedText() const {
    if (rules.IsPassword()) return {};
    return Utf16::ToUtf8(
        std::u16string_view(units).substr(size_t(std::min(anchor, focus)), size_t(std::abs(anchor - focus))));
}

void TextEditor::Compose(std::string_view unfinished, int caret) {
    if (rules.readOnly) return;
    composition = Utf16::From(unfinished);
    const int length = int(composition.size());
    // A negative caret means the end of the composition, and one that is too large is limited to
    // it.
    compositionCaret = caret < 0 ? length : std::min(caret, length);
}

std::string TextEditor::Composition() const {
    return Utf16::ToUtf8(composition);
}

const std::string& TextEditor::ShownText() const {
    const bool isMasked = rules.IsPassword();
    if (!isMasked && !IsComposing()) return text;
    std::u16string result = units;
    if (IsComposing()) {
        result.replace(size_t(std::min(anchor, focus)), size_t(std::abs(anchor - focus)), composition);
    }
    // Comes after the composition is put in, so that it is masked as well. There is one mask per
    // 16-bit unit, which keeps the length and thus the position from ShownCaret valid.
    if (isMasked) result.assign(result.size(), mask);
    Utf16::ToUtf8(result, shown);
    return shown;
}

int TextEditor::ShownCaret() const {
    // The composition replaces the selection, so it begins at the lower end: with 2 to 5 selected
    // and its caret at 1, the result is 3.
    return IsComposing() ? std::min(anchor, focus) + compositionCaret : focus;
}
