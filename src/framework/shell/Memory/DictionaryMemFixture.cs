using System.Globalization;

namespace KXFrameWork.Common;

/// <summary>Allocates known amounts, to try out what measures memory.</summary>
public static class DictionaryMemFixture
{
    private const int Entries = 65536, Million = 1 << 20;

    /// <param name="initCap">Takes the room at once instead of growing.</param>
    public static Dictionary<string, string> Create(bool initCap)
    {
        var made = initCap ? new Dictionary<string, string>(Entries) : [];
        for (var i = 100000; i < 100000 + Entries; i++)
            made.Add(i.ToString(CultureInfo.InvariantCulture), i.ToString(CultureInfo.InvariantCulture));
        return made;
    }

    /// <summary>A million texts of that length.</summary>
    public static string[] CreateStringArray(int strLen)
    {
        var made = new string[Million];
        for (var i = 0; i < made.Length; i++)
            made[i] = "1".PadRight(strLen, '0');
        Mini.Success("new string[]={0}", made[0]);
        return made;
    }

    /// <summary>Makes so many million places without a text.</summary>
    public static string?[] CreateEmptyStringArray(int m)
    {
        Mini.Success("new string[{0}]", m * Million);
        return new string?[m * Million];
    }
}
