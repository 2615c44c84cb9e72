namespace Engine;

/// <summary>Finds what the pointer touches where no canvas covers it: on a camera, the things it sees.</summary>
public interface IPointerPicker
{
    /// <summary>Higher ones are asked first.</summary>
    int Order { get; }

    SceneObject? Pick(Vector2 pixels);
}
