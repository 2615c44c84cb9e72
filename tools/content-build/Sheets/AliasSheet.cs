namespace ContentBuild;

/// <summary>Files of its folder that are the same as others, each with the key of the one that is there.</summary>
internal sealed class AliasSheet(ContentSource source, Problems problems) : Sheet(source, problems)
{
    protected override void Read(string folder, TextMap sheet)
    {
        foreach (var (name, value) in sheet.Items)
        {
            var file = ContentSource.FullKey((value as TextScalar)?.Value ?? "");
            if (!Source.Has(file) || ContentSource.KindOf(file) != Engine.EntryKind.File)
                Wrong(value.Place, $"there is no {file}{Source.HintFor(file)}");
            else if (!Source.Add(folder + name.Value, file))
                Wrong(name.Place, $"{folder}{name.Value} is also a file");
        }
    }
}
