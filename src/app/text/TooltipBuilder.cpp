/*
 * Joins a tooltip's lines with line breaks, none after the last.
 */
#include "app/text/TooltipBuilder.h"

#include <fmt/ranges.h>

std::string TooltipText::ToMultiline() const {
    return fmt::format("{}", fmt::join(lines, "\n"));
}
