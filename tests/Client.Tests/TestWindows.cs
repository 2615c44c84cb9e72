namespace QinglanValley.Tests;

/// <summary>Windows without a look, for tests of what all windows do.</summary>
internal static class TestWindows
{
    /// <summary>Gives windows or widgets templates with nothing on them but their class, a canvas, and an empty list.</summary>
    public static void Add(World world, params Type[] classes)
    {
        var bundle = new Bundle("test windows");
        foreach (var type in classes)
        {
            var template = SceneObject.Detached(type.Name, rectangle: true);
            template.Add<Canvas>();
            template.Add(type);
            SceneObject.Detached("List", rectangle: true).Transform.SetParent(template.Transform);
            bundle.Add(UIManager.TemplateOf(type.Name), template);
        }
        world.Assets.Add(bundle);
    }
}
