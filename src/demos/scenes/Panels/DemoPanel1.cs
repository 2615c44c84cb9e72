namespace KXUI.Demo;

public sealed class DemoPanel1 : Component, IKXUIComponent
{
    public Label panelText = null!;

    public Transform transform => Transform;
    public SceneObject sceneObject => Owner;
    [NotAuthored] public bool IsInited { get; set; }
    public bool IsMonopolized => true;

    public void OnCreate() { }

    public void OnSpawn(params object?[] parameters)
    {
        Owner.Active = true;
        panelText.Text = parameters is [string text, ..] ? text : "";
    }

    public void OnDespawn() => EngineConsole.Info("DemoPanel1 OnDespawn called.");
    public void Hide() => Owner.Active = false;
}
