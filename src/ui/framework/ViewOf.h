#pragma once

#include "app/kit/Payload.h"
#include "ui/framework/BaseUIView.h"

/// A view that is opened with a record:
///
///     class ProfileDialog : public ViewOf<ProfileViewData> {
///         void OnBeforeShow(const ProfileViewData& data) override { … }
///     };
///     UIManager::Instance()->Show(ViewNames::Profile, {.initData = ProfileViewData{userId}});
///
/// If it is opened without data, it gets an empty record. Data of another type is logged as an error. To
/// derive from another view than BaseUIView, name it as well: ViewOf<NumberCaptchaData, CaptchaToast>.
template <class Data, class Base = BaseUIView>
class ViewOf : public Base {
protected:
    virtual void OnBeforeShow(const Data& data) = 0;

private:
    void OnBeforeShow(const Any& data) final {
        OnBeforeShow(ReadPayload<Data>(data, "The view " + this->GetViewProperty().Name));
    }
};
