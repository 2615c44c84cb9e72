namespace MLib;

/// <summary>The content of a container with an encrypted head.</summary>
/// <param name="input">Taken over, if it is such a container.</param>
public sealed class DeEasyDesStream(Stream input) : DeScutDesStream(
    TDES.LocalInstance, KXPackTool.Open(input, KXFileFormat.EASYDES, "文件不是EASYDES格式: [{0}]"));
