/*
 * Puts early log lines on the engine's console: each level fills in its format, may colour it and
 * may prefix the time, then hands the line to EngineConsole. The constructor reads the settings
 * once, then sets the console's filter and switches it on. Create it on the main thread, since the
 * thread that builds it is the one IsInMainThread compares with.
 */
using System.Globalization;
using System.Net;
using MLib.Files;

namespace KXFrameWork.Common;

/// <summary>Lines that come before and beside the loggers, on the engine's console.</summary>
public sealed class MLibBasicSupportEngine : IMLibBasicSupport
{
    private readonly bool isEditor;
    private readonly bool addTime;

    internal MLibBasicSupportEngine(EngineFacts facts)
    {
        isEditor = facts.IsEditor;
        // A marker file in either options folder is enough; it is looked for once, so adding one
        // later changes nothing for this object.
        addTime = Array.Exists(["_KXRuntimeOptions", "_KXRuntimeOptions2"],
            folder => facts.ProjectRoot.Sub(folder).Sub("Log_AddTimeToMini_Engine").ExistsAsFile());
        EngineConsole.Filter = LineKind.Info;
        EngineConsole.Enabled = true;
    }

    public string Name => "UN";
    public int MainThreadID { get; } = Environment.CurrentManagedThreadId;
    public bool IsInMainThread => Environment.CurrentManagedThreadId == MainThreadID;
    public bool SupportRichText => isEditor || MLibBasicSupportEngineConfig.ForceRichText;
    /// <summary>
    /// Gives -1 off the main thread, without touching the world, and also when no world exists.
    /// </summary>
    public int FrameCount => IsInMainThread ? World.CurrentOrNull?.Time.Frame ?? -1 : -1;

    /// <summary>
    /// A ₪ in the format asks for colour. With rich text the mark is removed and the whole line
    /// turns cyan; otherwise the mark stays in the text.
    /// </summary>
    public void Info(string format, params object?[] args) =>
        EngineConsole.Info(Format(SupportRichText && format.Contains('₪') ? Colored(format.Replace("₪", "", StringComparison.Ordinal)) : format, args));

    public void Gray(string format, params object?[] args) => Info(format, args);

    public void Success(string format, params object?[] args) =>
        EngineConsole.Info(Format(SupportRichText ? Colored(format) : format + "₪", args));

    public void Warn(string format, params object?[] args) => EngineConsole.Warn(Format(format, args));
    public void Error(string format, params object?[] args) => EngineConsole.Error(Format(format, args));

    public void SuppressStackTrace()
    {
        EngineConsole.KeepStack(LineKind.Info, false);
        EngineConsole.KeepStack(LineKind.Warning, false);
    }

    public void TrySetServicePointConnectionLeaseTimeOut(ServicePoint servicePoint, int milliseconds) { }

    private static string Colored(string text) => $"<color=cyan>{text}</color>";

    /// <summary>
    /// The time goes in front after the arguments are filled in, so it stays outside the colour
    /// tags, as in "09:05:03.007 &lt;color=cyan&gt;…".
    /// </summary>
    private string Format(string format, object?[] args)
    {
        var line = LogText.Format(format, args);
        return addTime ? DateTime.Now.ToString("HH:mm:ss.fff ", CultureInfo.InvariantCulture) + line : line;
    }
}
