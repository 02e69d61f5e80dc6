#pragma once

#include "engine/data/JsonEvents.h"

/// Writes the parts that it receives as JSON text, on one line or with a line for each item.
class JsonWriter final : public JsonEvents {
public:
    explicit JsonWriter(bool isIndented = false)
        : isIndented(isIndented) {}

    void OnScalar(const Scalar& scalar) override;
    void OnListBegin() override { Begin('['); }
    void OnListEnd() override { End(']'); }
    void OnObjectBegin() override { Begin('{'); }
    void OnKey(std::string_view key) override;
    void OnObjectEnd() override { End('}'); }

    std::string Take() { return std::move(text); }

private:
    void Begin(char bracket);
    void End(char bracket);
    /// Writes the comma and the line break that come before the next item.
    void Separate();
    void BreakLine();
    void WriteString(std::string_view value);

    std::string text;
    bool isIndented;
    int depth = 0;
    enum class Place { FirstInBrackets, AfterItem, AfterKey } next = Place::FirstInBrackets;
};
