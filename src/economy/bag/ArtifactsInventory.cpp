/*
 * Shows the artifacts from the store as a page, with a detail view and optional selection. Read
 * only requests the list and reports how that ended; FillData, registered through Follow, copies
 * the items from the store to the page.
 */
#include "economy/bag/ArtifactsInventory.h"

#include "engine/core/Reflect.h"
#include "store/ErrorText.h"
#include "store/GameServerAPI.h"
#include "store/actions/ShopActions.h"
#include "ui/framework/Follow.h"

REFLECT(ArtifactsInventory, BasePage) {
    FIELDS(list, detailView, buttonSelectNone);
    METHODS(OnRefresh, OnClickSelectNone);
}

void ArtifactsInventory::OnFirstFrame() {
    Follow<ArtifactsData>(this, &ArtifactsInventory::FillData);
}

// An empty callback hides the button for selecting nothing. The detail view is set up again with
// its current data, after it has received the new callback.
void ArtifactsInventory::SetOnSelect(const Callback<const ArtifactItem*>& callback) {
    onSelect = callback;
    buttonSelectNone->SetActive(bool(onSelect));
    detailView->onSelect = onSelect;
    detailView->Setup(detailView->GetData());
}

bool ArtifactsInventory::IsOutdated() const {
    return GameServerAPI::Store()->GetArtifacts()->IsOutdated();
}

void ArtifactsInventory::FillData() {
    ShowItems(GameServerAPI::Store()->GetArtifacts()->items);
}

void ArtifactsInventory::Read() {
    const auto onRead = [this](const ActionPtr& action) {
        EndReading(!action->error, action->error ? ErrorText(*action->error) : "");
    };
    GameServerAPI::Dispatch(StoreActions::Artifact_GetList(), {this, onRead});
}
