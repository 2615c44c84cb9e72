/*
 * Follows one action from sending to its outcome, which Answer or Fail records. It owns the reader
 * of the reply, and disposing it releases that and ends the action.
 */
namespace KXFrameWork.Scut;

/// <summary>An action on its way, and how it came out.</summary>
public sealed class ActionExecInfo(GameAction action) : IDisposable
{
    /// <summary>
    /// Ticks instead of a DateTime, since Volatile needs a type it can read and write whole across
    /// threads; 0 is the minimum.
    /// </summary>
    private long sentAt;

    public GameAction Action { get; } = action;

    /// <summary>Nobody waits for a reply.</summary>
    public bool IgnoreReturn { get; init; }

    public NetReader? Reader { get; private set; }
    public ErrorCode ErrorCode { get; private set; }
    public string ErrorMsg { get; private set; } = "";

    /// <summary>The minimum until it has left.</summary>
    public DateTime SendTimeUTC
    {
        get => new(Volatile.Read(ref sentAt), DateTimeKind.Utc);
        internal set => Volatile.Write(ref sentAt, value.Ticks);
    }

    /// <summary>
    /// Needs a reader, so it can be used only after Answer and before the reader is released.
    /// </summary>
    public TimeSpan NetTime => Reader!.RecvTimeUTC - SendTimeUTC;

    internal void Answer(NetReader reader) => (Reader, ErrorCode, ErrorMsg) = (reader, (ErrorCode)reader.StatusCode, reader.Description);

    internal void Fail(ErrorCode code, string text)
    {
        // A reply that had arrived is dropped, so a failed action has no reader.
        DisposeReader();
        (ErrorCode, ErrorMsg) = (code, text);
    }

    public void DisposeReader()
    {
        Reader?.Dispose();
        // Makes a second call harmless; the code and text of the outcome stay readable.
        Reader = null;
    }

    public void Dispose()
    {
        DisposeReader();
        Action.End();
    }
}
