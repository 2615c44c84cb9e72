namespace KXFrameWork.XLS2XML;

/// <summary>A workbook that translators have to write.</summary>
public sealed class TransTaskLite
{
    /// <summary>The workbook to translate.</summary>
    public string Src { get; set; } = "";

    public string Dst { get; set; } = "";

    /// <summary>The columns with texts for people.</summary>
    public List<string> Attrs { get; set; } = [];

    public string PojoName { get; set; } = "";
}
