/*
 * Gives the QR reader a picture in place of a camera through the CLIENT_CAMERA variable and drives
 * it with frames of 0.05 seconds on the test clock. The steps of the test build on one another: no
 * camera, a camera, a second Show and finally Hide.
 */
#include "startup/login/ReadQRCode.h"

#include "ProjectFiles.h"
#include "engine/core/Clock.h"
#include "engine/core/Frame.h"
#include "engine/core/SceneObject.h"
#include "engine/graphics/Texture.h"
#include "engine/ui/RawImage.h"

#include <gtest/gtest.h>

#include <cstdlib>

TEST(ReadQRCode, ReadsWhatTheCameraSees) {
    Clock::UseTestTime();
    const auto run = [](double seconds) {
        for (double time = 0; time < seconds; time += 0.05) Frame::Run(0.05);
    };
    auto* image = SceneObject::CreateRect("image")->AddComponent<RawImage>();
    SceneObject* object = SceneObject::Create("reader");
    auto* reader = object->AddComponent<ReadQRCode>();
    object->SetActive(false);
    std::vector<std::string> tokens;

    unsetenv("CLIENT_CAMERA");
    reader->Show(image, [&](const std::string& token) { tokens.push_back(token); });
    run(3);
    EXPECT_FALSE(image->GetTexture()) << "there is no camera yet";

    setenv("CLIENT_CAMERA", ProjectFile("tests/engine/platform/qr-code.png").c_str(), 1);
    run(1.1);
    EXPECT_TRUE(image->GetTexture());
    EXPECT_TRUE(tokens.empty()) << "the camera gets time to focus";
    // This listener would empty the list, so finding two or more tokens later proves that the
    // second Show kept the first listener.
    reader->Show(image, [&](const std::string&) { tokens.clear(); });
    run(2.1);
    ASSERT_GE(tokens.size(), 2u) << "codes are reported repeatedly, and to the first listener";
    EXPECT_EQ(tokens[0], "token-42 ✓");

    reader->Hide();
    const std::size_t count = tokens.size();
    run(2);
    EXPECT_EQ(tokens.size(), count);

    unsetenv("CLIENT_CAMERA");
    Frame::Shutdown();
    Clock::UseDeviceTime();
}
