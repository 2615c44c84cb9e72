namespace Scripts.GameMap.SavableComponent;

/// <summary>Has a place in the saved map. Nothing is kept there yet: whoever comes back begins at the map's entrance.</summary>
public sealed class SavableTransform : BaseSavableComponent<SavableTransformPojo>
{
    protected override void OnLoad(SavableTransformPojo pojo)
    {
    }

    public static string GenerateSubmit() => "";
}
