using System.Runtime.InteropServices;

namespace K7.GameMap;

/// <summary>The memory of one environment. A script that never has enough fails before the machine has none left.</summary>
internal unsafe struct ScriptHeap
{
    private const nuint Most = 64 << 20;

    private nuint used;

    /// <summary>While a script runs. What the host itself puts there always finds room, since nobody could catch the error.</summary>
    public bool IsLimited;

    /// <summary>Does what Lua expects of its allocator.</summary>
    [UnmanagedCallersOnly]
    public static void* Allocate(void* heap, void* piece, nuint before, nuint size)
    {
        var self = (ScriptHeap*)heap;
        // For a new piece Lua tells what it is for.
        if (piece is null)
            before = 0;
        if (size > before && self->IsLimited && self->used + size - before > Most)
            return null;
        self->used += size - before;
        if (size > 0)
            return NativeMemory.Realloc(piece, size);
        NativeMemory.Free(piece);
        return null;
    }
}
