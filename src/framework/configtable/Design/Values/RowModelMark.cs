using MLib.Files;

namespace KXFrameWork.ConfigTable;

/// <summary>
/// Remembers the row types that files were made with. After a change of theirs the numbers of members are others, so that
/// whatever was stored before has to be made anew.
/// </summary>
internal sealed class RowModelMark
{
    private readonly string file;
    private readonly string model;

    public RowModelMark(string cachePath, CTProtoBufTools tools)
    {
        CTProtoBufToolsConfig.GenResetLog = true;
        if (tools.ResetLog is null)
            tools.ClearAsIfNever();
        tools.AutoResetIf();
        file = cachePath.Sub("_PBSerDefined.txt");
        model = tools.ResetLog!;
        Changed = file.TryReadAllText() != model;
    }

    public bool Changed { get; }

    public void Save() => file.WriteAllText(model);
}
