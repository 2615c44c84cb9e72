using System.Globalization;

namespace KXFrameWork.Common;

public sealed partial class ALiCloudLogTargetV1Raw
{
    private static readonly TimeSpan beijing = TimeSpan.FromHours(8);
    private static readonly DefaultALiCloudLogSourceAgent defaultSource = new();

    private readonly string deviceId = PlatformAware.DeviceId;
    private readonly string sysUserName = PlatformAware.SysUser;
    private string managedMemory = "";
    private string? allMemory;
    private int logSeq;

    private static IKXPlatformSupport? Platform => Solo<IKXPlatformSupport>.One;
    private static IALiCloudLogSourceAgent Source => Solo<IALiCloudLogSourceAgent>.One ?? defaultSource;

    /// <summary>Once for the lines that come together.</summary>
    private void MeasureMemory()
    {
        managedMemory = Text(GC.GetTotalMemory(false) >> 20);
        allMemory = Platform is { } platform ? $"{(uint)platform.CurrentAllMemUse}/{(uint)platform.CurrentAvailableMem}" : null;
    }

    private CloudLogRecord CreateLogItem(int batch, CloudLogLine line, List<LogWithKey> pairs)
    {
        var time = line.Time.ToUniversalTime();
        var age = time - SharedG.BirthDay;
        var fields = new List<(string, string)>(13 + pairs.Count);
        Add("deviceid", deviceId);
        Add("exeage", age.FormatTimeSpanShort(false));
        Add("exeageint", Text((long)age.TotalSeconds));
        Add("mem", managedMemory);
        AddIf("allmem", allMemory);
        Add("sendseq", Text(batch));
        Add("seq", Text(logSeq++));
        Add("logtime", (time + beijing).ToString("yyyy/MM/dd HH:mm:ss.fff", CultureInfo.InvariantCulture));
        Add("logger", line.Logger);
        Add("loglevel", line.Level);
        AddIf("os", Source.OS);
        AddIf("app", Source.ApplicationName);
        AddIf("user", Source.UserName);
        Add("sysuser", sysUserName);
        // The text itself is the last of them.
        for (var i = pairs.Count - 1; i >= 0; i--)
            Add(pairs[i].Key, pairs[i].Value);
        return new((uint)new DateTimeOffset(time).ToUnixTimeSeconds(), fields);

        void Add(string key, string value) => fields.Add((key, value));

        void AddIf(string key, string? value)
        {
            if (value.Visible())
                Add(key, value);
        }
    }

    private static string Text(long number) => number.ToString(CultureInfo.InvariantCulture);
}
