namespace KXFrameWork.SPojo;

public partial class SPojoDomain
{
    internal KXInterlockedBool SubmitBusy { get; } = new();

    public SubmitStatics SubmitStatics { get; } = new();

    /// <inheritdoc cref="Saveable.GenerateSubmitStr"/>
    public string GenerateSubmitStr() => Root!.GenerateSubmitStr();

    /// <inheritdoc cref="Saveable.ClearSubmit"/>
    public void ClearSubmit() => Root!.ClearSubmit();
}
