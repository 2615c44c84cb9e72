/*
 * Sets up a model for trying out skills and draws the controls for it. OnDrawImmediate makes the
 * model through ReplaceModel when there is none, then draws buttons and sliders that act on it, on
 * Time.Scale and on the follow camera. ReplaceModel starts each director it finds on the new model
 * and links combo signals to the model's TimelineSkillDirector. They share tagUnit, which may be
 * gone by the next call, so whoever uses an existing model checks it first.
 */
namespace K7.BattleGUI;

/// <summary>
/// For authors of skills: shows one model in a scene, lets all timelines of the scene act on it, and draws switches for the
/// model, the speed and the camera.
/// </summary>
[Engine.OwnContent]
public sealed class TimelineSkillEditorBooster : Component
{
    private static readonly TextStyle button = new() { Size = 20 }, label = new() { Size = 24, OutlineWidth = 0.16f };
    private static readonly (string Name, float Turn)[] ways = [("向上", 0), ("向下", 180), ("向左", 270), ("向右", 90)];
    private static readonly float[] speeds = [0.1f, 0.2f, 0.5f, 1], angles = [15, 30, 45, 60];

    private SceneObject? tagUnit;
    private AnimationController? controller;
    private float timeScale = 1, fov = 60;

    /// <summary>A template with an animator and a <see cref="TimelineSkillDirector"/>.</summary>
    public SceneObject? m_SelectedModel;

    /// <summary>Follows the model.</summary>
    public VirtualCamera m_FollowCamera = null!;

    public void ReplaceModel()
    {
        if (m_SelectedModel is null)
        {
            Mini.Error("模型不存在！");
            return;
        }
        // Everything below this object goes, not just the last model, so nothing lasting may hang
        // here.
        Owner.DestroyChildren();
        tagUnit = m_SelectedModel.Instantiate(Transform);
        (tagUnit.Transform.LocalPosition, tagUnit.Transform.LocalEuler) = (default, new(0, 90, 0));
        m_FollowCamera.Follow = tagUnit.Transform;
        foreach (var director in Scenes.All<Director>())
        {
            BindTimeline(director);
            BindTimelineSignal(director);
        }
    }

    public void BindTimeline(Director director)
    {
        if (tagUnit.IsGone())
            return;
        director.Stop();
        TimelineTools.Bind(director, tagUnit);
        (director.Enabled, director.Clock, director.PlaysAtOnce) = (true, DirectorClock.Game, true);
        director.Play();
    }

    public void BindTimelineSignal(Director director)
    {
        if (tagUnit.Alive()?.Get<TimelineSkillDirector>() is not { } player || director.Get<TimelineSkillComboHelper>() is not { } combo)
            return;
        // Has to be set before the call below, which binds nothing while the combo has no player.
        combo.m_TagUnit = player;
        combo.BindTimelineSignal();
    }

    /// <summary>Shoves the model, as a blow from there would.</summary>
    public void Hit(Vector3 direction)
    {
        if (tagUnit.Alive()?.Transform is not { } model)
            return;
        // Kept before the shove, as the way back ends here. A direction of length 2 moves the
        // model 0.2 away in 0.05 seconds, then back in 0.15.
        var place = model.Position;
        _ = model.MoveTo(place + direction * 0.1f, 0.05f).Then(() => model.MoveTo(place, 0.15f));
    }

    protected override void OnDrawImmediate(ImmediateGui gui)
    {
        if (tagUnit.IsGone())
            ReplaceModel();
        ShowModelButtons(gui);
        timeScale = Choose(gui, 260, $"当前速度倍率：{timeScale:0.##}×", timeScale, 0, 2, speeds, static speed => $"{speed}倍速");
        // Compared on each draw, so a scale set elsewhere is replaced by the chosen one.
        if (Time.Scale != timeScale)
            Time.Scale = timeScale;
        fov = Choose(gui, 460, $"摄像机距离：{fov:0.#}", fov, 15, 60, angles, static angle => $"{angle}");
        // A narrower view also brings the camera nearer: at 60 it stands at z -9, at 15 at 45 *
        // 0.05 - 9 = -6.75.
        if (m_FollowCamera.FieldOfView != fov)
            (m_FollowCamera.FieldOfView, m_FollowCamera.FollowOffset) = (fov, new(0, 8, (60 - fov) * 0.05f - 9));
        ShowHitButtons(gui);
    }

    private void ShowHitButtons(ImmediateGui gui)
    {
        gui.Label(new(60, 660, 240, 60), "受击测试：", label);
        if (tagUnit.Alive()?.Transform is not { } model)
            return;
        // The names tell where the blow comes from, so each way points to the opposite side: one
        // from the front pushes backwards.
        ReadOnlySpan<(string Name, Vector3 Way)> blows = [("前", model.Forward * -2), ("后", model.Forward * 2), ("左", model.Right * 2), ("右", model.Right * -2)];
        for (var i = 0; i < blows.Length; i++)
        {
            if (gui.Button(new(60 + 100 * i, 700, 80, 40), blows[i].Name, button))
                Hit(blows[i].Way);
        }
    }

    private void ShowModelButtons(ImmediateGui gui)
    {
        if (gui.Button(new(60, 60, 160, 60), "刷新模型", button))
            ReplaceModel();
        if (gui.Button(new(240, 60, 160, 60), "重置位置", button))
            tagUnit.Alive()?.Transform.LocalPosition = default;
        // Swaps the animator's controller with the field: one press takes it off and keeps it
        // here, the next puts it back on the same model.
        if (gui.Button(new(420, 60, 160, 60), controller is null ? "禁用Controller" : "启用Controller", button) && tagUnit.Alive()?.Get<Animator>() is { } animator)
            (controller, animator.Controller) = (animator.Controller, controller);
        for (var i = 0; i < ways.Length; i++)
        {
            if (gui.Button(new(60 + 100 * i, 140, 80, 40), ways[i].Name, button))
                tagUnit.Alive()?.Transform.LocalEuler = new(0, ways[i].Turn, 0);
        }
    }

    /// <summary>A title, a slider and common values below each other.</summary>
    private static float Choose(ImmediateGui gui, float top, string title, float value, float least, float most, float[] common, Func<float, string> name)
    {
        gui.Label(new(60, top, 400, 60), title, label);
        value = gui.Slider(new(60, top + 40, 400, 40), value, least, most);
        // Comes after the slider, so a pressed button overrides its value.
        for (var i = 0; i < common.Length; i++)
        {
            if (gui.Button(new(60 + 100 * i, top + 80, 80, 40), name(common[i]), button))
                value = common[i];
        }
        return value;
    }
}
