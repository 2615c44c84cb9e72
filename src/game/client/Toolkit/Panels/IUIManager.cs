namespace KXUI;

/// <summary>A pile of panels, for small programs that need no windows of the game's own.</summary>
public interface IUIManager
{
    /// <param name="root">Holds the panels.</param>
    /// <param name="topRoot">Holds those that lie over all others.</param>
    /// <param name="provider">Without one, panels come from what is built into the program.</param>
    void Init(Transform root, Transform? topRoot = null, IUIProvider? provider = null);

    T? CreatePanel<T>(string path, params object?[] parameters) where T : Component, IKXUIComponent;
    T? CreatePanelToTop<T>(string path, params object?[] parameters) where T : Component, IKXUIComponent;

    /// <summary>Takes new panels as long as it is active.</summary>
    void SwitchParentTransform(Transform? parent);

    IEnumerable<IKXUIComponent> GetAllPanels();

    /// <summary>False for one that isn't open.</summary>
    bool DestroyPanel(IKXUIComponent panel);

    void Clear();

    /// <summary>Something in a panel, which goes with it.</summary>
    T? CreateWidget<T>(string path, IKXUIComponent parentPanel, Transform parentNode, params object?[] parameters) where T : Component, IKXUIComponent;

    /// <summary>Hides something else too while one panel wants to be alone.</summary>
    void AddHideSceneObjectWhenMonolizedPanelIsActive(Transform? transform);

    bool HasUIPanelMonolized();
}
