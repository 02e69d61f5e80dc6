/*
 * Shows an amount with its icon and name, and keeps it in both stored and display units. Setup
 * converts the amount once. The texts use the display units, while the icon is looked up by the
 * stored ID.
 */
#include "ui/goods/CurrencyView.h"

#include "app/util/CommonExtensions.h"
#include "app/util/LayoutUtil.h"
#include "content/sprites/SpriteTagMap.h"
#include "engine/animation/Tween.h"
#include "engine/core/Reflect.h"
#include "engine/data/Letters.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "localization/LocText.h"
#include "ui/framework/DefaultAssets.h"
#include "ui/framework/TooltipSource.h"
#include "ui/framework/UIHelper.h"

REFLECT(CurrencyView, Component) {
    FIELDS(prefix);
    OPTIONAL(icon, amount, title);
}

using CommonExtensions::FormatShortNumber;

std::string CurrencyView::ToString(const CurrencyAmount& shown) {
    return FormatShortNumber(shown.amount) + " " + NameOf(shown.id);
}

// Reduces the ID to its base first, so that variants of a currency share a name. An ID without a
// text is shown itself, in lower case.
std::string CurrencyView::NameOf(const std::string& shownId) {
    const std::string id = CurrencyAmount::BaseId(shownId);
    return Letters::Lower(LocText::Get("locid.reward." + id, id));
}

void CurrencyView::Setup(const CurrencyAmount& given) {
    // Must be determined before the stored amount is overwritten. Going from 100 to 150 of one
    // currency counts as a change, but switching to another currency doesn't.
    const bool isOtherAmount = stored.id == given.id && stored.amount != given.amount;
    stored = given;
    shown = stored.ToDisplay();
    CommonExtensions::SetText(title, Letters::Upper(NameOf(shown.id)));
    const auto sprite = UIHelper::Assets().currencyIcons->Find(stored.id);
    CommonExtensions::SetSprite(icon, sprite ? sprite : UIHelper::Assets().emptySprite);
    CommonExtensions::SetText(amount, prefix + FormatShortNumber(shown.amount));
    // Draws attention to a balance that has changed.
    if (amount && isOtherAmount) {
        // Completes a running punch first. Otherwise, the next one would start from an enlarged
        // text.
        Tween::FinishAll(amount);
        Tween::PunchScale(amount, {0.15f, 0.15f}, 0.2f, 1, 0);
    }
    // Comes after the texts are set, since their width affects the layout.
    LayoutUtil::RebuildLayout_ForChildren(this);
    CommonExtensions::GetOrAddComponent<TooltipSource>(this)->type = "currency";
}
