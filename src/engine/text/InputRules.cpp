/*
 * Holds the rules of an input field and judges each new character by them. SetContentType expands
 * a type through a table into an input type, a validation and perhaps a line type. The other
 * setters change one rule and may turn the type into Custom, so they belong after SetContentType,
 * which would overwrite their values. Check looks at one character and the text before its
 * insertion; what is already in the text isn't checked again.
 */
#include "engine/text/InputRules.h"

#include <utf8proc.h>

#include <algorithm>
#include <iterator>

namespace {

struct Preset {
    InputRules::InputType input;
    InputRules::CharacterValidation validation;
    // If false, the line type stays as it was; it isn't changed to several lines.
    bool isSingleLine;
};

/// The settings of each content type except Custom, which is the last.
constexpr Preset presets[] = {
    {InputRules::InputType::Standard, InputRules::CharacterValidation::None, false},
    {InputRules::InputType::AutoCorrect, InputRules::CharacterValidation::None, false},
    {InputRules::InputType::Standard, InputRules::CharacterValidation::Integer, true},
    {InputRules::InputType::Standard, InputRules::CharacterValidation::Decimal, true},
    {InputRules::InputType::Standard, InputRules::CharacterValidation::Alphanumeric, true},
    {InputRules::InputType::Standard, InputRules::CharacterValidation::Name, true},
    {InputRules::InputType::Standard, InputRules::CharacterValidation::EmailAddress, true},
    {InputRules::InputType::Password, InputRules::CharacterValidation::None, true},
    {InputRules::InputType::Password, InputRules::CharacterValidation::Integer, true},
};
// ContentType is the index into the table, so the rows must follow the order of the enum. This
// notices a missing row, but not two that are swapped.
static_assert(std::size(presets) == size_t(InputRules::ContentType::Custom));

// ASCII digits only; those of other scripts are rejected.
bool IsDigit(char32_t c) {
    return c >= '0' && c <= '9';
}
bool IsLatin(char32_t c) {
    return (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z');
}

/// Letters of any language, and combining accents.
bool IsLetter(char32_t c) {
    // The range runs from uppercase letters to enclosing marks. Unassigned characters have a lower
    // category and digits a higher one.
    const auto category = utf8proc_category(utf8proc_int32_t(c));
    return category >= UTF8PROC_CATEGORY_LU && category <= UTF8PROC_CATEGORY_ME;
}

bool Contains(std::u16string_view text, char16_t unit) {
    return text.find(unit) != text.npos;
}

/// The 16-bit units before and after a position; 0 if there is none.
struct Neighbours {
    // `index` may be from 0 up to the length of the text, where nothing follows.
    Neighbours(std::u16string_view text, int index)
        : before(index > 0 ? text[size_t(index) - 1] : u'\0')
        , after(size_t(index) < text.size() ? text[size_t(index)] : u'\0') {}
    bool Has(char16_t unit) const { return before == unit || after == unit; }
    char16_t before;
    char16_t after;
};

/// Allows digits after an optional minus sign, and one decimal point if `hasPoint` is set.
char32_t CheckNumber(std::u16string_view text, int index, char32_t c, bool hasPoint) {
    // Nothing may go in front of an existing sign: in "-3", a 5 at index 0 would give "5-3". In
    // "12", a minus at index 0 is allowed.
    const bool isBeforeSign = index == 0 && text.starts_with(u'-');
    const bool isSign = c == '-' && index == 0;
    const bool isPoint = hasPoint && c == '.' && !Contains(text, u'.');
    return !isBeforeSign && (IsDigit(c) || isSign || isPoint) ? c : 0;
}

/// Allows words in any language, which it capitalises, with single spaces or hyphens between them
/// and one apostrophe.
char32_t CheckName(std::u16string_view text, int index, char32_t c) {
    const Neighbours around(text, index);
    if (IsLetter(c)) {
        // After "O'", an n is inserted as N. Only the new character changes; a capital that it
        // pushes to the right stays one.
        const bool isFirst =
            index == 0 || around.before == ' ' || around.before == '\'' || around.before == '-';
        return isFirst ? char32_t(utf8proc_toupper(utf8proc_int32_t(c))) : c;
    }
    // A name can't begin with a separator or have two in a row.
    if (index == 0 || around.Has(' ') || around.Has('\'') || around.Has('-')) return 0;
    // Here, no separator is next to the position. In "Ann Lee", a hyphen at index 3 was rejected
    // above because a space follows, while at index 2 it is accepted. The apostrophe is also
    // limited to one in the whole text.
    const bool isSeparator = c == ' ' || c == '-' || (c == '\'' && !Contains(text, u'\''));
    return isSeparator ? c : 0;
}

// Restricts the characters, not the form: a lone "@" passes, so a complete address needs a check
// of its own.
char32_t CheckAddress(std::u16string_view text, int index, char32_t c) {
    if (IsLatin(c) || IsDigit(c)) return c;
    if (c == '@') return Contains(text, u'@') ? 0 : c;
    if (c == '.') return Neighbours(text, index).Has('.') ? 0 : c;
    // The limit has to be tested before the cast, which drops the high bits: U+1002B would turn
    // into a plus sign.
    return c < 0x80 && Contains(u"!#$%&'*+-/=?^_`{|}~", char16_t(c)) ? c : 0;
}

} // namespace

void InputRules::SetContentType(ContentType type) {
    contentType = type;
    // Custom has no row in the table, so going on would read past its end.
    if (type == ContentType::Custom) return;
    const Preset& preset = presets[size_t(type)];
    inputType = preset.input;
    validation = preset.validation;
    // Assigned directly, because SetLineType would turn the type just set into Custom.
    if (preset.isSingleLine) lineType = LineType::SingleLine;
}

void InputRules::SetLineType(LineType type) {
    // Setting the current value again keeps the content type: a Pin field that is already
    // single-line remains Pin.
    if (type == lineType) return;
    lineType = type;
    if (contentType != ContentType::Standard && contentType != ContentType::Autocorrected) {
        contentType = ContentType::Custom;
    }
}

// The validation stays as it is, so a former Name field still checks names after becoming a
// password field.
void InputRules::SetInputType(InputType type) {
    if (type == inputType) return;
    inputType = type;
    contentType = ContentType::Custom;
}

void InputRules::SetCharacterValidation(CharacterValidation wanted) {
    if (wanted == validation) return;
    validation = wanted;
    contentType = ContentType::Custom;
}

// A limit of 100 gives 100; 0, a negative limit or 20000 gives 16384.
int InputRules::GetMaxLength() const {
    constexpr int most = 16384;
    return characterLimit > 0 ? std::min(characterLimit, most) : most;
}

char32_t InputRules::Check(std::u16string_view text, int index, char32_t character) const {
    // The validator's answer is final: the validation below isn't applied to it, not even for a
    // Pin field.
    if (validator) return validator(text, index, character);
    using enum CharacterValidation;
    switch (validation) {
    case None:
        return character;
    case Integer:
    case Decimal: {
        const bool hasPoint = validation == Decimal;
        return CheckNumber(text, index, character, hasPoint);
    }
    case Alphanumeric:
        return IsLatin(character) || IsDigit(character) ? character : 0;
    case Name:
        return CheckName(text, index, character);
    case EmailAddress:
        return CheckAddress(text, index, character);
    }
    // Only reached if `validation` holds none of the enum's values; the character is then
    // rejected.
    return 0;
}
