#include "engine/text/TextEditor.h"

#include "engine/text/TextLines.h"
#include "engine/text/Utf16.h"

#include <algorithm>
#include <limits>

namespace {

bool IsLineControl(char16_t unit) {
    return unit == '\n' || unit == '\t' || unit == '\v';
}

enum class Sort { Blank, Mark, Letter };

Sort SortOf(char16_t unit) {
    if (unit <= ' ' || unit == 0x3000) return Sort::Blank;
    const bool isLetter = unit >= 0x80 || (unit >= '0' && unit <= '9') || (unit >= 'a' && unit <= 'z') ||
                          (unit >= 'A' && unit <= 'Z') || unit == '_';
    return isLetter ? Sort::Letter : Sort::Mark;
}

} // namespace

void TextEditor::OnUnitsChanged() {
    Utf16::ToUtf8(units, text);
    Utf16::FindClusters(units, starts);
    anchor = Snap(anchor);
    focus = Snap(focus);
    column.reset();
}

bool TextEditor::SetText(std::string_view value) {
    if (value == text) return false;
    std::u16string wanted = Utf16::From(value);
    std::erase_if(wanted,
                  [&](char16_t unit) { return unit == 0 || (!rules.IsMultiLine() && IsLineControl(unit)); });

    // A character that the limit would cut is left out whole.
    std::vector<uint8_t> marks;
    Utf16::FindClusters(wanted, marks);
    if (size_t end = size_t(rules.Limit()); end < wanted.size()) {
        while (end > 0 && !marks[end]) --end;
        wanted.resize(end);
    }
    if (rules.ChecksCharacters()) {
        anchor = focus = int(wanted.size());
        units.clear();
        for (size_t at = 0; at < wanted.size();) {
            const char32_t character = rules.Check(units, int(units.size()), Utf16::Next(wanted, at));
            if (character) Utf16::Append(units, character);
        }
    } else {
        units = std::move(wanted);
    }
    OnUnitsChanged();
    return true;
}

bool TextEditor::Insert(std::string_view typed) {
    composition.clear();
    if (rules.readOnly || typed.empty()) return false;
    const std::u16string added = Utf16::From(typed);
    std::vector<uint8_t> marks;
    Utf16::FindClusters(added, marks);
    marks.push_back(1);

    const std::u16string before = units;
    const int from = std::min(anchor, focus);
    int caret = from;
    units.erase(size_t(from), size_t(std::abs(anchor - focus)));
    for (size_t first = 0, end; first < added.size(); first = end) {
        end = first + 1;
        while (!marks[end]) ++end;
        if (int(units.size() + end - first) > rules.Limit()) break;
        for (size_t at = first; at < end;) {
            char32_t character = Utf16::Next(added, at);
            if (character == '\r') character = end - first == 1 ? '\n' : 0; // "\r\n" is one character
            const bool isControl = character < ' ' || character == 0x7F;
            if (isControl && !(rules.IsMultiLine() && IsLineControl(char16_t(character)))) continue;
            character = rules.Check(units, caret, character);
            if (character == 0) continue;
            std::u16string one;
            Utf16::Append(one, character);
            units.insert(size_t(caret), one);
            caret += int(one.size());
        }
    }
    if (caret == from) { // nothing was let through, so the selection stays as well
        units = before;
        return false;
    }
    anchor = focus = caret;
    OnUnitsChanged();
    return units != before;
}

void TextEditor::Erase(int from, int to) {
    if (from > to) std::swap(from, to);
    units.erase(size_t(from), size_t(to - from));
    anchor = focus = from;
    OnUnitsChanged();
}

bool TextEditor::Delete(Step to) {
    if (rules.readOnly || IsComposing()) return false;
    const int other = HasSelection() ? anchor : Snap(Target(to, nullptr));
    if (other == focus) return false;
    Erase(other, focus);
    return true;
}

int TextEditor::Snap(int index) const {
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
    anchor = Snap(newAnchor);
    focus = Snap(newFocus);
    column.reset();
}

void TextEditor::SelectWord(int index) {
    if (units.empty()) return;
    int first = Snap(std::min(index, Length() - 1));
    int end = first;
    const Sort sort = SortOf(units[size_t(first)]);
    while (first > 0 && SortOf(units[size_t(first) - 1]) == sort) --first;
    while (end < Length() && SortOf(units[size_t(end)]) == sort) ++end;
    Select(first, end);
}

void TextEditor::Move(Step to, bool extendSelection, const TextLines* lines) {
    if (IsComposing()) return;
    if (to != Step::Up && to != Step::Down) column.reset();
    const bool leavesSelection = HasSelection() && !extendSelection;
    int target;
    if (leavesSelection && to == Step::Left) {
        target = std::min(anchor, focus);
    } else if (leavesSelection && to == Step::Right) {
        target = std::max(anchor, focus);
    } else {
        target = Target(to, lines);
    }
    focus = Snap(target);
    if (!extendSelection) anchor = focus;
}

int TextEditor::Target(Step to, const TextLines* lines) {
    const auto sortAt = [&](int index) { return SortOf(units[size_t(index)]); };
    int at = focus;
    switch (to) {
    case Step::Left:
        return Previous(focus);
    case Step::Right:
        return Next(focus);
    case Step::WordLeft:
        while (at > 0 && sortAt(at - 1) == Sort::Blank) --at;
        for (const int end = at; at > 0 && sortAt(at - 1) == sortAt(end - 1);) --at;
        return at;
    case Step::WordRight:
        while (at < Length() && sortAt(at) == sortAt(focus)) ++at;
        while (at < Length() && sortAt(at) == Sort::Blank) ++at;
        return at;
    case Step::TextStart:
        return 0;
    case Step::TextEnd:
        return Length();
    default:
        break;
    }
    if (lines) return TargetOnLines(to, *lines);
    if (to == Step::LineStart || to == Step::Up)
        return focus == 0 ? 0 : int(units.rfind(u'\n', size_t(focus) - 1) + 1);
    return int(std::min(units.find(u'\n', size_t(focus)), units.size()));
}

int TextEditor::TargetOnLines(Step to, const TextLines& lines) {
    const int line = lines.LineOf(focus);
    const auto indexAt = [&](int aimed, float x) {
        const TextLine& place = lines[aimed];
        return lines.IndexAt({x, (place.top + place.bottom) / 2});
    };
    constexpr float Far = std::numeric_limits<float>::max();
    if (to == Step::LineStart) return indexAt(line, -Far);
    if (to == Step::LineEnd) return indexAt(line, Far);
    if (!column) column = lines.CaretAt(focus).x;
    const int aimed = line + (to == Step::Down ? 1 : -1);
    if (aimed < 0) return 0;
    return aimed < int(lines.size()) ? indexAt(aimed, *column) : Length();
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
    if (isMasked) result.assign(result.size(), mask);
    Utf16::ToUtf8(result, shown);
    return shown;
}

int TextEditor::ShownCaret() const {
    return IsComposing() ? std::min(anchor, focus) + compositionCaret : focus;
}
