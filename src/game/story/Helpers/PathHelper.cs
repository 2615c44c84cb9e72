namespace Scripts.GameMap;

public static class PathHelper
{
    /// <summary>The names from the root down: root/child/leaf.</summary>
    public static string GetGameObjectPath(Component component) => component.Owner.Path;
}
