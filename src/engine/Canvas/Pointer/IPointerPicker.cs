namespace Engine;

/// <summary>Finds what the pointer touches where no canvas covers it: on a camera, the things it sees.</summary>
public interface IPointerPicker
{
    /// <summary>What the picker with the highest number finds lies in front.</summary>
    int Order { get; }

    SceneObject? Pick(Vector2 pixels);
}
