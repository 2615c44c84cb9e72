namespace K7;

/// <summary>One call to the screen, as it was sent.</summary>
[ProtoContract(ImplicitFields = ImplicitFields.AllFields)]
public sealed class RecordFrame
{
    /// <summary>Milliseconds since the recording began.</summary>
    public double F;
    public byte[]? D;
}
