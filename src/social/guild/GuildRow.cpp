/*
 * Passes a list entry's guild to the BaseGuildView that belongs to the same row.
 */
#include "social/guild/GuildRow.h"

#include "engine/core/Inside.h"
#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"
#include "ui/people/BaseGuildView.h"

REFLECT(GuildRow, DynamicScrollerCellView) {}

void GuildRow::Show(const GuildData& guild) {
    Inside<BaseGuildView>(*this).Setup(guild);
}
