using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace KXProtoBuf;

// Texts come in the encoding of the model, which the bytes don't tell.
public sealed partial class ProtoReader
{
    private Dictionary<string, string> stringInterner = [];
    private StrDeSerCountDecor encoding = null!;

    /// <summary>Texts are UTF-8 and belong to no table.</summary>
    private bool arePlain;

    /// <summary>Equal texts of a run become one string, unless <see cref="MWPBConfig.DisableInternStrings"/>.</summary>
    public bool InternStrings { get; set; }

    public string ReadString()
    {
        if (wireType != WireType.String)
            throw CreateWireTypeException();
        if (!RunStatus.EnableSW)
            return ReadText();
        RunStatus.StringSW.Start();
        var value = ReadText();
        RunStatus.StringSW.Stop();
        return value;
    }

    private string ReadText()
    {
        var length = TryReadQuick(out var quick) ? (int)quick : ReadLength();
        wireType = WireType.None;
        Need(length);
        ioIndex += length;
        return MakeText(ioIndex - length, length);
    }

    /// <param name="place">In the buffer.</param>
    [MethodImpl(MethodImplOptions.NoInlining)]
    internal string MakeText(int place, int length)
    {
        if (length == 0)
            return "";
        if (arePlain && ShortAscii.TryMake(ioBuffer.AsSpan(place, length)) is { } plain)
        {
            encoding.Count(length);
            return plain;
        }
        var status = RunStatus;
        var value = encoding.GetString(ioBuffer, place, length, status.CurrentInternLib);
        return status.InternCollectorWhenDeser is not null || InternStrings && !MWPBConfig.DisableInternStrings
            ? Intern(value)
            : value;
    }

    private string Intern(string value)
    {
        if (value.Length == 0)
            return "";
        RunStatus.StringCount++;
        RunStatus.StringLenTotal += value.Length;
        var known = RunStatus.InternCollectorWhenDeser is { } collector
            ? collector.Intern(value)
            : CollectionsMarshal.GetValueRefOrAddDefault(stringInterner, value, out _) ??= value;
        if (!ReferenceEquals(known, value))
        {
            RunStatus.StringInternCount++;
            RunStatus.StringInternLenTotal += value.Length;
        }
        return known;
    }

    private void OpenTexts()
    {
        encoding = RunStatus.StrDeSer;
        InternStrings = Model.InternStrings;
        arePlain = encoding.IsUtf8 && MWPBConfig.DisableInternStrings
            && RunStatus is { CurrentInternLib: null, InternCollectorWhenDeser: null };
    }

    private void CloseTexts()
    {
        if (stringInterner.Count > 0)
            stringInterner = [];
    }
}
