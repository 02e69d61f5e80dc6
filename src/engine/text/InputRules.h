#pragma once

#include <functional>
#include <string_view>

/// What an input field takes: how many lines and characters, and which. They hold for what is entered from
/// then on. A content type is a bundle of them.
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

    /// Gets the text, the position and the character; gives the character to insert, or 0 for none.
    using Validator = std::function<char32_t(std::u16string_view text, int index, char32_t character)>;

    int characterLimit = 0; ///< in 16-bit units; 0: none
    bool readOnly = false;
    Validator validator; ///< instead of the character validation

    /// Sets line type, input type and validation together, except for Custom.
    void SetContentType(ContentType type);
    /// A content type that prescribes one line becomes Custom.
    void SetLineType(LineType type);
    void SetInputType(InputType type);
    void SetCharacterValidation(CharacterValidation wanted);
    ContentType GetContentType() const { return contentType; }
    LineType GetLineType() const { return lineType; }
    InputType GetInputType() const { return inputType; }
    CharacterValidation GetCharacterValidation() const { return validation; }

    bool IsMultiLine() const { return lineType != LineType::SingleLine; }
    bool IsPassword() const { return inputType == InputType::Password; }
    /// The most 16-bit units that a text may have; there is a limit also for fields without one.
    int GetMaxLength() const;
    bool ChecksCharacters() const { return validator || validation != CharacterValidation::None; }
    /// The character to insert at `index` of the text, perhaps in another case; 0 for none.
    char32_t Check(std::u16string_view text, int index, char32_t character) const;

private:
    ContentType contentType = ContentType::Standard;
    LineType lineType = LineType::SingleLine;
    InputType inputType = InputType::Standard;
    CharacterValidation validation = CharacterValidation::None;
};
