namespace Scripts.GameMap;

/// <summary>For those who build a scene: somebody to try a place with.</summary>
public sealed class PositionVirtualModel : Component
{
    public string virtualModelName = "";
    public SceneObject? virtualModel;

    public void GenerateTestModel() => virtualModel.Alive()?.Destroy();

    public void DestroyTestModel()
    {
        virtualModel.Alive()?.DestroyNow();
        for (var i = Transform.Children.Count - 1; i >= 0; i--)
            Transform.Children[i].Owner.DestroyNow();
    }
}
