/*
 * Collects timed frames of a battle in memory, writes them to a file and reads them back as a
 * queue in their recorded order. AddFrame and Save share the lock on Data; GetRecordBytes fetches
 * a file's bytes, which Load then decodes.
 */
using System.Globalization;

namespace K7;

/// <summary>Everything that a battle showed, to be shown again.</summary>
[ProtoContract]
public sealed class RecordData(DateTime startTime)
{
    public const string FORMAT = ".rec";

    public static readonly string DIR = OperatingSystem.IsWindows()
        ? @"C:\RV58_Records"
        : Path.Combine(Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData), "RV58_Records");

    /// <summary>
    /// Set once per process, so a later Save in the same run replaces the earlier file. DIR must
    /// stay above it, since static initialisers run in textual order.
    /// </summary>
    public static readonly string FILE = Path.Combine(
        DIR, "RV58_" + DateTime.Now.ToString("yyyy_MM_dd_HH_mm_ss", CultureInfo.InvariantCulture) + FORMAT);

    private static readonly IKXLogger logger = KXLogManager.GetLogger("RecordData");

    [ProtoMember(1)]
    public List<RecordFrame> Data = [];

    /// <summary>
    /// Starts the clock in UTC, so AddFrame needs UTC times too: subtracting DateTimes ignores
    /// their kind.
    /// </summary>
    public RecordData() : this(DateTime.UtcNow) { }

    public void AddFrame(DateTime time, byte[] data)
    {
        lock (Data)
            Data.Add(new() { F = (time - startTime).TotalMilliseconds, D = data });
    }

    public void Save()
    {
        Directory.CreateDirectory(DIR);
        // Only the list is serialized, not the RecordData around it, which is why Load asks for a
        // list.
        lock (Data)
            File.WriteAllBytes(FILE, DirectProtoBufTools.Serialize(Data));
    }

    /// <summary>Null when there is no such record.</summary>
    public static byte[]? GetRecordBytes(string recordKey)
    {
        try
        {
            return File.ReadAllBytes(Path.Combine(DIR, recordKey + FORMAT));
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException or ArgumentException or NotSupportedException)
        {
            logger.Error("replry record load fail：" + recordKey);
            return null;
        }
    }

    public static Queue<RecordFrame> Load(byte[] bytes) => new(DirectProtoBufTools.Deserialize<List<RecordFrame>>(bytes) ?? []);
}

/// <summary>One call to the screen, as it was sent.</summary>
[ProtoContract(ImplicitFields = ImplicitFields.AllFields)]
public sealed class RecordFrame
{
    /// <summary>Milliseconds since the recording began.</summary>
    public double F;
    public byte[]? D;
}
