namespace KXUI;

public static class UIManagerFactory
{
    /// <summary>Makes a manager that needs <see cref="IUIManager.Init"/> before anything else.</summary>
    public static IUIManager CreateDefaultUIManager() => new DefaultUIManager();
}
