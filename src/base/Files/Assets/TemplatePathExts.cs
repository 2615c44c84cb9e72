namespace MLib.Files;

public static class TemplatePathExts
{
    /// <summary>The template that an object in the world was made from, as editors know it. A running game keeps no such record.</summary>
    public static string? GetTemplatePathIf(object sceneObject) => null;
}
