namespace Scripts.GameMap.SavableComponent;

/// <summary>Has a place in the saved map. Nothing is kept there yet: whoever comes back begins at the map's entrance.</summary>
public sealed class SavableTransform : BaseSavableComponent<SavableTransformPojo>
{
    protected override void OnLoad(SavableTransformPojo pojo)
    {
    }

    public static string GenerateSubmit() => "";
}

/// <summary>Something on a map that the game host remembers under <see cref="Uuid"/>.</summary>
public abstract class BaseSavableComponent<T> : Component where T : class
{
    private T? _pojo;

    /// <summary>Written down with the scene, so that it stays the same.</summary>
    public string Uuid = Guid.NewGuid().ToString();

    public void Bind(T pojo)
    {
        _pojo = pojo;
        OnLoad(pojo);
    }

    public T? GetPojo() => _pojo;

    protected abstract void OnLoad(T pojo);
}
