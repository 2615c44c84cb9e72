/*
 * Adds an amount to a role's sum in place, after one lookup; a role without an entry is skipped,
 * not added.
 */
using System.Numerics;
using System.Runtime.InteropServices;

namespace K7.BattleSystem;

internal static class StatisticsExts
{
    public static void AddIfWatched<T>(this Dictionary<int, T> map, int roleId, T amount) where T : struct, IAdditionOperators<T, T, T>
    {
        ref var sum = ref CollectionsMarshal.GetValueRefOrNullRef(map, roleId);
        if (!System.Runtime.CompilerServices.Unsafe.IsNullRef(ref sum))
            sum += amount;
    }
}
