using ZiruZudidu.Scripts.StoryNodes;

namespace ZiruZudidu;

/// <summary>The screen goes light, or black.</summary>
[StoryInnerNode("黑屏控制")]
public sealed class StoryFadeScreenNodeInner : IStoryNodeInner
{
    /// <summary>Seconds.</summary>
    public float time;
    public bool isLight;

    public Task DoExecute(CancellationTokenSource cancelToken) => UIManager.Instance.ShowWindow<BlackPanel>()!.DoChangeScreen(isLight, time);
}

/// <inheritdoc cref="StoryFadeScreenNodeInner"/>
public sealed class StoryFadeScreenNode : StoryWorkNode
{
    public StoryFadeScreenNodeInner inner = new();

    private protected override IStoryNodeInner Work => inner;
}

/// <summary>Shows a picture over the scene, or takes it away.</summary>
public sealed class StoryNodeShowImageInner : IStoryNodeInner
{
    public Sprite? m_Image;

    /// <summary>From the middle of the screen.</summary>
    public Vector2Int m_Position;

    /// <summary>Seconds that it fades.</summary>
    public float m_ShowTime;
    public bool m_IsShow;

    public Task DoExecute(CancellationTokenSource cancelToken)
    {
        var window = UIManager.Instance.ShowWindow<ShowImagePanelUI>()!;
        if (m_IsShow)
            window.ShowImage(m_Image ?? throw new InvalidOperationException("There is no picture to show"), m_Position, m_ShowTime);
        else
            window.HideImage(m_ShowTime);
        return Task.CompletedTask;
    }
}

/// <inheritdoc cref="StoryNodeShowImageInner"/>
public sealed class StoryNodeShowImage : StoryWorkNode
{
    public StoryNodeShowImageInner inner = new();

    private protected override IStoryNodeInner Work => inner;
}

/// <summary>Another camera of the stage shows the scene.</summary>
[StoryInnerNode("切换相机")]
public sealed class StoryNodeActiveCineCameraInner : CameraWork, IStoryNodeInner
{
    public StudioSceneBindingOption cameraObj = new();

    /// <summary>The film goes on when the view has arrived.</summary>
    public bool isWaiting;

    public async Task DoExecute(CancellationTokenSource cancelToken)
    {
        if (cameraObj.GetGameObject() is not { } camera)
            return;
        var shown = Brain.ActiveCamera.Alive()?.Owner;
        if (shown != camera)
            shown?.Active = false;
        camera.Active = true;
        SetBlend();
        if (changeEffect && isWaiting)
            await Frame.Wait(switchTime, cancelToken.Token);
    }
}

/// <inheritdoc cref="StoryNodeActiveCineCameraInner"/>
public sealed class StoryNodeActiveCineCamera : StoryWorkNode
{
    public StoryNodeActiveCineCameraInner inner = new();

    private protected override IStoryNodeInner Work => inner;
}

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

/// <inheritdoc cref="StoryNodeCameraChangeInner"/>
public sealed class StoryNodeCameraChange : StoryWorkNode
{
    public StoryNodeCameraChangeInner inner = new();

    private protected override IStoryNodeInner Work => inner;
}

/// <summary>How the view gets from one camera to the next.</summary>
public abstract class CameraWork
{
    /// <summary>From now on the view changes as the members below say; otherwise as it did the last time.</summary>
    public bool changeEffect;
    public BlendStyle blendHint;

    /// <summary>Seconds.</summary>
    public float switchTime;

    private protected static CameraBrain Brain =>
        Camera.Main?.Get<CameraBrain>() ?? throw new InvalidOperationException("The main camera has no CameraBrain");

    private protected void SetBlend()
    {
        if (changeEffect)
            Brain.DefaultBlend = new(blendHint, switchTime);
    }
}
