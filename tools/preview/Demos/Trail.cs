using Engine;
using K7.BattleGUI;

namespace Preview.Demos;

/// <summary>Somebody runs back and forth and leaves pictures of himself behind.</summary>
public sealed class Trail : Demo
{
    public override void Build(World world)
    {
        var eye = new SceneObject("Camera") { Tag = "MainCamera" };
        eye.Transform.Position = new(0, 1.2f, -6);
        eye.Add<Camera>().Background = Color.Parse("#2A3350");

        var runner = world.Assets.Get<SceneObject>("Assets/BuildSource/RoleModels/mo_zhezhi.prefab")!.Instantiate();
        runner.Get<Animator>()!.SetFloat(Parameters.Keys.Forward, 1);
        runner.Add<Runner>();
        var trail = runner.Add<Trail_manager>();
        (trail.trail_count, trail.trail_alpha, trail.trail_disappear_speed) = (6, 0.7f, 4);
        (trail.IntervalMs, trail.color_trail) = (90, Color.Parse("#7FD0FF"));
        trail.BindObj(runner);
    }

    private sealed class Runner : Component
    {
        protected override void OnUpdate()
        {
            var at = (float)Time.Now * 1.5f;
            Transform.Position = new(MathF.Sin(at) * 3, 0, 0);
            Transform.Euler = new(0, MathF.Cos(at) > 0 ? 90 : 270, 0);
        }
    }
}
