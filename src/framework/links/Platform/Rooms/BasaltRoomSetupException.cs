namespace KXFrameWork.Basalt;

/// <summary>Why there is no room.</summary>
public sealed class BasaltRoomSetupException : Exception
{
    public BasaltRoomSetupException(bool warn, string message) : base(message) => IsWarn = warn;
    public BasaltRoomSetupException(string message, Exception? innerException) : base(message, innerException) { }

    /// <summary>The platform didn't want to, but nothing is broken.</summary>
    public bool IsWarn { get; }
}
