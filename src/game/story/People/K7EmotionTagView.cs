/*
 * Copies the main camera's rotation to its object on each update. The camera is looked up once, in
 * OnStart; without one, the rotation stays as it is.
 */
namespace Scripts.GameMap.Widgets;

/// <summary>A mark that always faces the screen.</summary>
public sealed class K7EmotionTagView : Component
{
    [NotAuthored]
    public Transform? curMainCamera;

    protected override void OnStart() => curMainCamera = Camera.Main?.Transform;

    protected override void OnUpdate()
    {
        if (curMainCamera?.Owner.IsGone() == false)
            Transform.Rotation = curMainCamera.Rotation;
    }
}
