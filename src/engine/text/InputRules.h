#pragma once

#include <functional>
#include <string_view>

/// What an input field accepts: how many lines and characters, and which ones. Changes only affect later
/// input. A content type sets several rules at once.
class InputRules {
public:
    enum class ContentType {
        Standard,
        Autocorrected,
        IntegerNumber,
        DecimalNumber,
        Alphanumeric,
        Name,
        EmailAddress,
        Password,
        Pin,
        Custom
    };
    enum class InputType { Standard, AutoCorrect, Password };
    enum class CharacterValidation { None, Integer, Decimal, Alphanumeric, Name, EmailAddress };
    enum class LineType { SingleLine, MultiLineSubmit, MultiLineNewline };

    /// Receives the text, the position and the character. Returns the character to insert, or 0 to reject it.
    using Validator = std::function<char32_t(std::u16string_view text, int index, char32_t character)>;

    int characterLimit = 0; ///< in 16-bit units; 0 for the default limit
    bool readOnly = false;
    Validator validator; ///< replaces the character validation

    /// Sets the input type and the validation, and for most types also a single line. Custom changes
    /// none of them.
    void SetContentType(ContentType type);
    /// Also changes the content type to Custom, except for Standard and Autocorrected, which allow
    /// all line types.
    void SetLineType(LineType type);
    void SetInputType(InputType type);
    void SetCharacterValidation(CharacterValidation wanted);
    ContentType GetContentType() const { return contentType; }
    LineType GetLineType() const { return lineType; }
    InputType GetInputType() const { return inputType; }
    CharacterValidation GetCharacterValidation() const { return validation; }

    bool IsMultiLine() const { return lineType != LineType::SingleLine; }
    bool IsPassword() const { return inputType == InputType::Password; }
    /// The maximum length in 16-bit units. There is one even without a character limit.
    int GetMaxLength() const;
    bool ChecksCharacters() const { return validator || validation != CharacterValidation::None; }
    /// Returns the character to insert at `index`, perhaps in another case, or 0 if it isn't allowed.
    char32_t Check(std::u16string_view text, int index, char32_t character) const;

private:
    ContentType contentType = ContentType::Standard;
    LineType lineType = LineType::SingleLine;
    InputType inputType = InputType::Standard;
    CharacterValidation validation = CharacterValidation::None;
};
