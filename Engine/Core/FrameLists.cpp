/*
 * Decides per frame which behaviours get Start, Update and AfterUpdate, and in which order. Add
 * and Remove both take the order number from the class data, so it must not change while a
 * behaviour is listed, or Remove won't find its entry. Newcomers wait in mNew until the next pass
 * merges them; whoever leaves a sorted list is only blanked there. Both passes skip behaviours
 * that haven't had Start, so RunStarts must come first if a newcomer is to take part at once.
 */
#include "Engine/Core/FrameLists.h"

#include "Engine/Core/Behaviour.h"
#include "Engine/Core/ClassData.h"
#include "Engine/Core/Event.h"
#include "Engine/Core/SceneObject.h"

#include <algorithm>

namespace
{
// Sorted by order number, then by age.
class OrderedList
{
public:
    void Add(Behaviour& behaviour, int order) { mNew.push_back({ order, behaviour.id(), &behaviour }); }

    void Remove(const Behaviour& behaviour, int order)
    {
        const Entry wanted{ order, behaviour.id(), nullptr };
        // Blanked entries keep their order and id, so the search still works with gaps in the
        // list.
        const auto found = std::lower_bound(mEntries.begin(), mEntries.end(), wanted);
        // A behaviour removed and added again between two passes has a gap here and a live entry
        // in mNew; the null check sends the second removal there.
        if (found != mEntries.end() && found->id == behaviour.id() && found->behaviour)
        {
            found->behaviour = nullptr;
            ++mGaps;
            return;
        }
        const auto fresh = std::find_if(mNew.begin(), mNew.end(), [&](const Entry& entry) { return entry.behaviour == &behaviour; });
        if (fresh != mNew.end())
            mNew.erase(fresh);
    }

    template <class Call> void Run(Call call)
    {
        TakeNew();
        for (size_t i = 0; i < mEntries.size(); ++i)        // the list neither grows nor moves during the pass
            if (Behaviour* behaviour = mEntries[i].behaviour)
                call(*behaviour);
    }

private:
    struct Entry
    {
        int order;
        int id;
        Behaviour* behaviour;
        bool operator<(const Entry& other) const { return order != other.order ? order < other.order : id < other.id; }
    };

    void TakeNew()
    {
        // Gaps go before the merge, and before the size is taken as its middle.
        if (mGaps > 0)
            std::erase_if(mEntries, [](const Entry& entry) { return !entry.behaviour; });
        mGaps = 0;
        if (mNew.empty())
            return;
        std::sort(mNew.begin(), mNew.end());
        const auto middle = static_cast<std::ptrdiff_t>(mEntries.size());
        mEntries.insert(mEntries.end(), mNew.begin(), mNew.end());
        std::inplace_merge(mEntries.begin(), mEntries.begin() + middle, mEntries.end());
        mNew.clear();
    }

    std::vector<Entry> mEntries;
    std::vector<Entry> mNew;
    int mGaps = 0;
};

OrderedList gUpdates;
OrderedList gAfterUpdates;
// Remove doesn't touch this queue; a Ref tests empty once its behaviour is gone.
std::vector<Ref<Behaviour>> gStarts;
}

void FrameLists::Add(Behaviour& behaviour)
{
    const ClassData& data = *behaviour.classInfo().data();
    if (data.hasUpdate)
        gUpdates.Add(behaviour, data.updateOrder);
    if (data.hasAfterUpdate)
        gAfterUpdates.Add(behaviour, data.afterUpdateOrder);
    if (!behaviour.mStarted)
        gStarts.push_back(&behaviour);
}

void FrameLists::Remove(Behaviour& behaviour)
{
    const ClassData& data = *behaviour.classInfo().data();
    if (data.hasUpdate)
        gUpdates.Remove(behaviour, data.updateOrder);
    if (data.hasAfterUpdate)
        gAfterUpdates.Remove(behaviour, data.afterUpdateOrder);
}

void FrameLists::RunStarts()
{
    while (!gStarts.empty())
    {
        std::vector<Ref<Behaviour>> starts;
        // Start may add behaviours and so grow gStarts; the loop walks a list of its own.
        starts.swap(gStarts);
        for (const Ref<Behaviour>& behaviour : starts)
        {
            if (!behaviour || behaviour->mStarted || !behaviour->mEnabledRan || IsMarked(behaviour))
                continue;
            // Set before the call: a second entry of the same behaviour is skipped, and Add won't
            // queue it again.
            behaviour->mStarted = true;
            EventBase::Guard([&] { behaviour->Start(); });
        }
    }
}

void FrameLists::RunUpdates()
{
    gUpdates.Run([](Behaviour& behaviour) {
        if (behaviour.mStarted)
            EventBase::Guard([&] { behaviour.Update(); });
    });
}

void FrameLists::RunAfterUpdates()
{
    gAfterUpdates.Run([](Behaviour& behaviour) {
        if (behaviour.mStarted)
            EventBase::Guard([&] { behaviour.AfterUpdate(); });
    });
}
