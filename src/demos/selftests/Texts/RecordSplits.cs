using System.Globalization;

namespace SelfTests;

/// <summary>Cuts a short record in every way that allocates nothing, and checks the parts without allocating, either.</summary>
internal static class RecordSplits
{
    public const string Record = "show#something#0.4";

    private const int Parts = 3;

    public static void All()
    {
        OnStack();
        InPlace();
        Pooled();
        var r16 = StrSplitResult16R.Create(Parts, Record, '#');
        AreRight(r16.Count, r16[0], r16[1], r16[2]);
        var r128 = StrSplitResult128.Create(Parts, Record, '#');
        AreRight(r128.Count, r128[0], r128[1], r128[2]);
        var r128R = StrSplitResult128R.Create(Parts, Record, '#');
        AreRight(r128R.Count, r128R[0], r128R[1], r128R[2]);
    }

    public static void OnStack()
    {
        var parts = StrSplitResult.Create(stackalloc KXRange[Parts], Parts, Record, '#');
        AreRight(parts.Count, parts[0], parts[1], parts[2]);
        KXUtils.AssertNoGC(ReferenceEquals(parts[0].ToStrInterned(), "show".AsSpan().ToStrInterned()));
        KXUtils.AssertNoGC(ReferenceEquals(parts[1].ToStrInterned(), "something".AsSpan().ToStrInterned()));
    }

    public static void InPlace()
    {
        var parts = StrSplitResult16.Create(Parts, Record, '#');
        AreRight(parts.Count, parts[0], parts[1], parts[2]);
    }

    public static void Pooled()
    {
        using var parts = StrSplitPooled.Create(Parts, Record, '#');
        AreRight(parts.Count, parts[0], parts[1], parts[2]);
    }

    /// <summary>As everybody does it.</summary>
    public static void Standard()
    {
        var parts = Record.Split('#');
        AreRight(parts.Length, parts[0], parts[1], parts[2]);
    }

    private static void AreRight(int count, ReadOnlySpan<char> first, ReadOnlySpan<char> second, ReadOnlySpan<char> third)
    {
        KXUtils.AssertNoGC(count == Parts);
        KXUtils.AssertNoGC(first is "show");
        KXUtils.AssertNoGC(second is "something");
        KXUtils.AssertNoGC(third.ToSingle(NumberStyles.Float | NumberStyles.AllowThousands, CultureInfo.InvariantCulture) == 0.4f);
    }
}
