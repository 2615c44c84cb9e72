using System.Runtime.InteropServices;

namespace K7.GameMap;

/// <summary>The memory of one environment. It lies outside the managed heap, since Lua asks for it.</summary>
internal unsafe struct ScriptHeap
{
    private const nuint Most = 32 << 20, MostAtOnce = 8 << 20, LongestText = 1 << 20, Large = 64 << 10;

    private nuint used;

    /// <summary>Nearly nothing is left for other scripts.</summary>
    public readonly bool IsFull => used > Most / 4 * 3;

    /// <summary>While a script runs. What the host itself puts there always finds room, since nobody could catch the error.</summary>
    public bool IsLimited;

    /// <summary>When the script that runs has to have ended, by <see cref="WorkTime"/>. From then on it gets no more large pieces.</summary>
    public long Deadline;

    /// <summary>Does what Lua expects of its allocator.</summary>
    [UnmanagedCallersOnly]
    public static void* Allocate(void* heap, void* piece, nuint before, nuint size)
    {
        var self = (ScriptHeap*)heap;
        // For a new piece Lua tells what it is for.
        var isText = piece is null && before == LuaApi.Text;
        if (piece is null)
            before = 0;
        if (size > before && self->IsLimited &&
            (size > (isText ? LongestText : MostAtOnce) || self->used + size - before > Most ||
                (size > Large && WorkTime.Now > self->Deadline)))
            return null;
        self->used += size - before;
        if (size > 0)
            return NativeMemory.Realloc(piece, size);
        NativeMemory.Free(piece);
        return null;
    }
}
