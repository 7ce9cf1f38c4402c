// PictureOrder.h
// A picture that is drawn on a thread of its own, so that no frame waits for a large one. Until it's there, nothing is
// shown in its place: that's a frame or two.
#pragma once

#include "Engine/Graphics/Image.h"

#include <functional>
#include <memory>
#include <vector>

class PictureOrder
{
public:
    using Levels = std::vector<Image>;          // the picture and its smaller sizes, as the graphics card takes them
    using Draw = std::function<Levels()>;       // touches nothing that changes

    static Levels MakeLevels(Image picture, int count);         // each half as large as the one before
    // The picture, when it's ready and this frame has time to send it to the card; else nothing, and it's drawn before
    // all others. Small ones are drawn at once, as long as the frame has time for them.
    Levels Take(int pixels, Draw draw);
    void Begin(Draw draw);                      // for whoever takes it later

    // Whoever steps through frames, or takes a photo, has all pictures in them. Players don't wait.
    static bool FramesWait() { return sFramesWait; }
    static void SetFramesWait(bool wait) { sFramesWait = wait; }

private:
    struct Work;
    friend class PictureThread;
    std::shared_ptr<Work> mWork;
    static inline bool sFramesWait = true;
};
