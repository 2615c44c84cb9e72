namespace KXUI;

public abstract class BasePanel : BaseUI, IKXUIComponent
{
    [NotAuthored]
    public bool IsInited { get; set; }

    public virtual bool IsMonopolized => false;

    public Transform transform => Transform;
    public SceneObject sceneObject => Owner;

    public virtual void OnCreate() { }
    public virtual void OnSpawn(params object?[] parameters) { }
    public virtual void OnDespawn() { }

    /// <summary>By the manager that is bound as the program's own, or by itself if that one doesn't know it.</summary>
    public override void Close()
    {
        Hide();
        if (Solo<IUIManager>.One?.DestroyPanel(this) != true && !this.IsGone())
            Owner.Destroy();
    }
}
