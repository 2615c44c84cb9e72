using System.Xml.Serialization;
using Corvane.ResourceManager;

namespace Booter;

public sealed class Patch : FileRecord
{
    /// <summary>The part of <see cref="FileRecord.url"/> at which the file's place on the player's machine begins.</summary>
    [XmlAttribute]
    public string? folder { get; set; }

    /// <summary>The patch's place below the folder that updates go to.</summary>
    /// <exception cref="InvalidDataException">The index names none, or one that no file may have.</exception>
    public string Place() =>
        folder is { Length: > 0 } && url?.IndexOf(folder, StringComparison.Ordinal) is >= 0 and var at && url[at..].Split('/').All(SafePath.IsName)
            ? url[at..] : throw new InvalidDataException($"更新文件[{url}]的目录[{folder}]不合法，拒绝下载");
}
