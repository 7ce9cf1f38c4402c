/*
 * Has pictures drawn on a single background thread and hands them over when a frame has time for
 * them. Begin queues a piece of work; Take either moves it to the front and returns nothing, or
 * finishes it and gives its levels away. The order and the thread share each work by pointer, so
 * it outlives an order that is dropped early. One lock guards the queue and the states, but is
 * never held while a picture is drawn.
 */
#include "Engine/Graphics/PictureOrder.h"

#include "Engine/Core/Engine.h"
#include "Engine/Core/Time.h"
#include "Engine/Graphics/TextureCard.h"

#include <algorithm>
#include <condition_variable>
#include <deque>
#include <mutex>
#include <thread>
#include <utility>

struct PictureOrder::Work
{
    enum class State { kWaiting, kBegun, kDone };

    Draw draw;
    Levels levels;
    State state = State::kWaiting;
};

class PictureThread
{
public:
    using Work = PictureOrder::Work;

    void Add(std::shared_ptr<Work> work)
    {
        const std::lock_guard lock(mLock);
        mWaiting.push_back(std::move(work));
        // Starts with the first work, and again with the first one after Stop, which leaves no
        // joinable thread.
        if (!mThread.joinable())
            mThread = std::thread([this] { Run(); });
        mChanged.notify_all();
    }

    bool IsDone(const Work& work)
    {
        const std::lock_guard lock(mLock);
        return work.state == Work::State::kDone;
    }

    void Hurry(const std::shared_ptr<Work>& work)
    {
        const std::lock_guard lock(mLock);
        // Only what still waits is moved. Work that has begun isn't in the queue, and putting it
        // back would draw it twice.
        if (std::erase(mWaiting, work) > 0)
            mWaiting.push_front(work);
    }

    // Draws it here when nobody has begun with it.
    void Finish(const std::shared_ptr<Work>& work)
    {
        std::unique_lock lock(mLock);
        if (std::erase(mWaiting, work) > 0)
        {
            // Out of the queue, the work can't reach the thread any more, so it's drawn without
            // the lock. Its state stays as it was, since Take lets go of it right after.
            lock.unlock();
            work->levels = work->draw();
            return;
        }
        mChanged.wait(lock, [&] { return work->state == Work::State::kDone; });
    }

    void Stop()
    {
        {
            // Drops what waits, but a picture already begun is drawn to its end, and the join
            // waits for it. The lock must be released before that, or Run could never take it to
            // see the flag.
            const std::lock_guard lock(mLock);
            mWaiting.clear();
            mIsStopping = true;
            mChanged.notify_all();
        }
        if (mThread.joinable())
            mThread.join();
        mThread = {};
        mIsStopping = false;
    }

private:
    void Run()
    {
        std::unique_lock lock(mLock);
        for (;;)
        {
            mChanged.wait(lock, [this] { return mIsStopping || !mWaiting.empty(); });
            if (mIsStopping)
                return;
            const std::shared_ptr<Work> work = mWaiting.front();
            mWaiting.pop_front();
            work->state = Work::State::kBegun;
            // Others can add, ask and hurry while this one is drawn.
            lock.unlock();
            PictureOrder::Levels levels = work->draw();
            lock.lock();
            // The levels go in before the state and under the same lock, so whoever sees kDone
            // finds them complete.
            work->levels = std::move(levels);
            work->state = Work::State::kDone;
            mChanged.notify_all();
        }
    }

    std::mutex mLock;                           // of all that follows, and of each work's state
    std::condition_variable mChanged;
    std::deque<std::shared_ptr<Work>> mWaiting;
    std::thread mThread;
    bool mIsStopping = false;
};

static PictureThread& Thread()
{
    // Never deleted: destroying a thread that is still joinable at exit would end the program
    // abruptly.
    static auto* thread = new PictureThread;
    return *thread;
}

static const FrameHook stop(Engine::Part::kStop, 0, [] { Thread().Stop(); });

// Whether the frame has time for that many more pixels. One picture that's ready always goes.
static bool HasTimeFor(int pixels, bool isReady)
{
    constexpr int kDrawnInAFrame = 100'000;     // takes some 2 ms
    constexpr int kSending = 8;                 // is as much faster than drawing
    // Kept without a lock, so Take belongs to one thread.
    static int sFrame = -1;
    static int sDrawn = 0;
    if (std::exchange(sFrame, Time::Frame()) != Time::Frame())
        sDrawn = 0;
    // A finished picture of 512 by 512 counts 262,144 / 8 = 32,768, so three fit into a frame and
    // the fourth waits. One not yet drawn counts in full: above 100,000 pixels it never passes and
    // is left to the thread.
    const int drawn = isReady ? pixels / kSending : pixels;
    if (sDrawn + drawn > kDrawnInAFrame && !(isReady && sDrawn == 0))
        return false;
    sDrawn += drawn;
    return true;
}

// The mean of four pixels each. An odd side loses its last one.
static Image Halve(const Image& image)
{
    Image half(image.width() / 2, image.height() / 2);
    const size_t row = static_cast<size_t>(image.width()) * 4;
    uint8_t* to = half.pixels().data();
    for (int y = 0; y < half.height(); ++y)
    {
        const uint8_t* from = image.pixels().data() + static_cast<size_t>(y) * 2 * row;
        // Adding 2 before dividing rounds to the nearest: 1, 2, 2 and 2 give 9 / 4 = 2.
        for (int x = 0; x < half.width(); ++x, from += 8)
            for (int channel = 0; channel < 4; ++channel)
                *to++ = static_cast<uint8_t>((from[channel] + from[channel + 4] + from[row + static_cast<size_t>(channel)] + from[row + static_cast<size_t>(channel) + 4] + 2) / 4);
    }
    return half;
}

PictureOrder::Levels PictureOrder::MakeLevels(Image picture, int count)
{
    // Must come before the halving, or the colour of transparent pixels would bleed into the edges
    // of the smaller sizes.
    MultiplyByAlpha(picture);
    Levels levels;
    levels.push_back(std::move(picture));
    // Stops early when a side is down to one pixel, so there may be fewer levels than asked for.
    while (static_cast<int>(levels.size()) < count && levels.back().width() > 1 && levels.back().height() > 1)
        levels.push_back(Halve(levels.back()));
    return levels;
}

void PictureOrder::Begin(Draw draw)
{
    // A second order isn't made while one is open. When frames wait, Take draws at once, so
    // there's nothing to prepare.
    if (mWork || sFramesWait)
        return;
    mWork = std::make_shared<Work>(std::move(draw));
    Thread().Add(mWork);
}

PictureOrder::Levels PictureOrder::Take(int pixels, Draw draw)
{
    if (!sFramesWait && !HasTimeFor(pixels, mWork && Thread().IsDone(*mWork)))
    {
        // Begin only declines when there is work already, as frames don't wait here; so there's
        // always something to hurry.
        Begin(std::move(draw));
        Thread().Hurry(mWork);
        return {};
    }
    if (!mWork)
        return draw();
    Thread().Finish(mWork);
    // Empties the order, so the next Take starts afresh.
    return std::move(std::exchange(mWork, {})->levels);
}
