#pragma once

#include <string>
#include <vector>

/// The lines of a tooltip.
struct TooltipText {
    std::vector<std::string> lines;

    std::string ToMultiline() const;
};

/// Collects the lines of a tooltip: TooltipBuilder().AddLine(level).AddLine(effect).Tooltip().ToMultiline()
class TooltipBuilder {
public:
    TooltipBuilder& AddLine(std::string line) {
        tooltip.lines.push_back(std::move(line));
        return *this;
    }
    const TooltipText& Tooltip() const { return tooltip; }

private:
    TooltipText tooltip;
};
