/*
 * Multiplies the factors of all debuffs on a floor for each stat and lists the stats that end up
 * noticeably changed, each as a percentage beside its icon. A floor without debuffs leaves the
 * list empty.
 */
#include "modes/tower/StatMultiplierView.h"

#include "app/util/CommonExtensions.h"
#include "content/sprites/SpriteTagMap.h"
#include "engine/core/Reflect.h"
#include "engine/data/NumberText.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "ui/framework/DefaultAssets.h"
#include "ui/framework/UIHelper.h"
#include "ui/widgets/choices/UITuple.h"

#include <cmath>

REFLECT(StatMultiplierView, Component) {
    FIELDS(statViews);
}

void StatMultiplierView::Setup(const TowerFloor& floor) {
    using Factors = TowerFloor::StatMultiplier;
    // The ID is also the name under which the stat's icon is looked up. The order here is the
    // order on the screen.
    constexpr std::pair<const char*, double Factors::*> stats[] = {{"hp", &Factors::hp},
                                                                   {"speed", &Factors::speed},
                                                                   {"morale", &Factors::morale},
                                                                   {"skill", &Factors::skill}};
    std::vector<std::pair<const char*, double>> changed;
    for (const auto& [id, stat] : stats) {
        // Debuffs multiply rather than add up: factors of 0.5 and 0.25 leave 0.125, shown as
        // "12.5%".
        double factor = 1;
        for (const TowerFloor::Debuff& debuff : floor.debuffs) factor *= debuff.statMultiplier.*stat;
        // Leaves out changes of up to about one percent in either direction, so 0.995 is hidden
        // and 0.98 is shown.
        if (std::abs(factor - 1) > 0.01) changed.emplace_back(id, factor);
    }
    UIHelper::ResizeListEntries(statViews, static_cast<int>(std::ssize(changed)));
    for (std::size_t i = 0; i < changed.size(); ++i) {
        const auto& [id, factor] = changed[i];
        // Rounds to a tenth of a percent, which hides the rounding errors of the multiplication.
        statViews[i]->texts[0]->SetText(NumberText::Plain(std::round(factor * 1000) / 10) + "%");
        statViews[i]->images[0]->SetSprite(UIHelper::Assets().statIcons->Find(id));
    }
}
