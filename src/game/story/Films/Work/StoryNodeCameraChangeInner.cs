/*
 * Sets up the role camera for a shot of one role. DoExecute takes the distance from the type of
 * shot and the height of the eyes from the role's setting, and writes both into the camera's
 * offsets. It then switches the camera on, calls SetBlend and returns a finished task, so the film
 * isn't held up by the blend.
 */
using ZiruZudidu.Scripts.StoryNodes;

namespace ZiruZudidu;

/// <summary>A camera looks at one of the cast, from nearer or farther.</summary>
[StoryInnerNode("设置角色相机")]
public sealed class StoryNodeCameraChangeInner : CameraWork, IStoryNodeInner
{
    private const int Priority = 100;

    public StoryConfigOption TargetRole = new();
    public CameraType TargetCameraType;

    /// <summary>Degrees around him; 0 is before him.</summary>
    public float Angle;

    /// <summary>In units of the world.</summary>
    public static float GetCameraDistance(CameraType type) => type switch
    {
        CameraType.CloseShot => 2,
        CameraType.MediumShot => 5,
        CameraType.LongShot => 10,
        CameraType.WideShot => 40,
        _ => throw new ArgumentOutOfRangeException(nameof(type)),
    };

    public bool ValidCheck()
    {
        if (!string.IsNullOrEmpty(TargetRole?.m_BindingKey))
            return true;
        EngineConsole.Error("TargetRole is null");
        return false;
    }

    public Task DoExecute(CancellationTokenSource cancelToken)
    {
        var manager = ZiruZudiduManager.Instance;
        var role = manager.GetRoleObject(TargetRole.m_BindingKey).Transform;
        var distance = GetCameraDistance(TargetCameraType);
        // The role must have a setting, as the height comes from there. With a LookAtHeight of
        // 1.5, a MediumShot gives a FollowOffset of (0, 1.5, 5) and a LookAtOffset of (0, 1.5, 0).
        var eyes = new Vector3(0, manager.GetRoleSetting(TargetRole.m_BindingKey)!.LookAtHeight, 0);
        var camera = manager.GetRoleCamera();
        (camera.Follow, camera.LookAt, camera.Priority) = (role, role, Priority);
        (camera.FollowOffset, camera.LookAtOffset, camera.Heading) = (eyes with { z = distance }, eyes, Angle);
        camera.Owner.Active = true;
        SetBlend();
        return Task.CompletedTask;
    }

    public enum CameraType
    {
        CloseShot = 0,
        MediumShot = 1,
        LongShot = 2,
        WideShot = 3,
    }
}
