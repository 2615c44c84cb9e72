using ZiruZudidu.Scripts.StoryNodes;

namespace ZiruZudidu;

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
