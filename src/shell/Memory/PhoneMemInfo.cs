namespace KXFrameWork.Common;

/// <summary>The device's memory as it was last measured, in bytes.</summary>
public sealed class PhoneMemInfo
{
    public static readonly PhoneMemInfo Empty = new();

    /// <summary>What the process alone holds.</summary>
    public float PrivateDirty { get; set; }

    public float SharedDirty { get; set; }
    public float FreeSys { get; set; }

    /// <summary>"success", or why there are no figures.</summary>
    public string? Msg { get; set; }

    public bool Success { get; set; }

    /// <summary>UTC.</summary>
    public long LastUpdateTicks { get; set; }

    internal PhoneMemInfo Copy() => (PhoneMemInfo)MemberwiseClone();
}
