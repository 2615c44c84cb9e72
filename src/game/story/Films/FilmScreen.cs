namespace ZiruZudidu;

/// <summary>What the player saw before a film: which cameras were on, what the main one showed, and which windows were open.</summary>
internal sealed class FilmScreen
{
    private readonly Camera? camera = Camera.Main;
    private readonly CameraBlend blend;
    private readonly (Vector3 Position, Quaternion Rotation, float FieldOfView) view;
    private readonly HashSet<VirtualCamera> cameras;
    private readonly HashSet<UIWindow> open = [.. Windows()];

    public FilmScreen()
    {
        // It brings a camera of its own, which stays.
        ZiruZudiduManager.Active();
        cameras = [.. Cameras().Where(one => one.Owner.Active)];
        if (camera is null)
            return;
        blend = camera.Owner.GetOrAdd<CameraBrain>().DefaultBlend;
        view = (camera.Transform.Position, camera.Transform.Rotation, camera.FieldOfView);
    }

    public void Restore()
    {
        foreach (var window in Windows())
        {
            if (!open.Contains(window))
                window.Close();
        }
        if (EngineSingleton<ZiruZudiduManager>.IsValid)
            ZiruZudiduManager.Instance.UnSetPlayer();
        foreach (var one in Cameras())
            one.Owner.Active = cameras.Contains(one);
        if (!camera.IsGone())
            ShowAgain(camera.Get<CameraBrain>()!).Forget();
    }

    private static IEnumerable<VirtualCamera> Cameras() => World.Current.Scenes.All<VirtualCamera>(includeInactive: true);

    /// <summary>The windows that films use.</summary>
    private static IEnumerable<UIWindow> Windows()
    {
        var windows = UIManager.Instance;
        return new UIWindow?[] { windows.GetWindow<BlackPanel>(), windows.GetWindow<UI.DialogPanelUI>(), windows.GetWindow<ShowImagePanelUI>() }.OfType<UIWindow>();
    }

    /// <summary>At once: a view that flies there from the last picture of the film would still be part of it.</summary>
    private async Task ShowAgain(CameraBrain brain)
    {
        brain.DefaultBlend = default;
        (camera!.Transform.Position, camera.Transform.Rotation, camera.FieldOfView) = view;
        await Frame.End();
        brain.Alive()?.DefaultBlend = blend;
    }
}
