/*
 * Checks components that tie scenery to the people in it: values handed to drawings, ripples in
 * water and a probe that mirrors the camera. Each test places objects, lets simulated time pass
 * and reads the result from the renderer's values, the particle count or the probe's transform.
 */
namespace Story.Tests;

/// <summary>What artists put into scenes.</summary>
public sealed class SceneryTests : ScreenTest
{
    private Dictionary<string, Vector4> Values => World.System<Renderer>().Values;

    [Fact]
    public void Drawings_learn_how_much_snow_lies_and_where_somebody_is()
    {
        var person = new SceneObject("person");
        person.Transform.Position = new(1, 2, 3);
        person.Add<SnowControl>().Snow = 0.4f;
        person.Add<getPosition>();
        Wait(0.1f);
        // A single number goes into the first component and the rest stay 0; a position fills the
        // first three.
        Assert.Equal((new Vector4(0.4f, 0, 0, 0), new Vector4(1, 2, 3, 0)), (Values["Snow"], Values["_PlayerPosition"]));
        person.Destroy();
        Wait(0.1f);
        // When the person is gone, the position becomes -1 in all components instead of keeping
        // the last place.
        Assert.Equal(new Vector4(-1, -1, -1, -1), Values["_PlayerPosition"]);
    }

    [Fact]
    public void Who_wades_makes_rings_where_he_comes_in_and_waves_while_he_walks()
    {
        var river = new SceneObject("river") { Layer = "Water" }.Add<BoxCollider>();
        (river.IsTrigger, river.Size) = (true, new(4, 4, 4));
        var person = new SceneObject("person");
        // The water reaches 2 units from the origin to each side, so he starts well outside it.
        person.Transform.Position = new(10, 0, 0);
        person.Add<SphereCollider>();
        var waves = person.Add<ParticleSystem>();
        (waves.PlaysOnStart, person.Add<player_tobel>().ripple) = (false, waves);
        Wait(0.2f);
        Assert.Equal(0, waves.Count);
        person.Transform.Position = default;
        Wait(0.2f);
        // Coming in sets off one burst of 120. It fades while he stands still, and only walking
        // makes new particles.
        Assert.Equal(120, waves.Count);
        Wait(1.2f);
        Assert.Equal(0, waves.Count);
        World.Input.Post(new(InputKind.KeyDown) { Key = Key.W });
        Wait(0.3f);
        Assert.InRange(waves.Count, 60, 2000);
    }

    /// <summary>
    /// The water lies at height 0, so the camera at height 5 is mirrored to -5. A camera tilted by
    /// -30 degrees gives a probe turned by 30, whose view rises as much as the camera's falls.
    /// </summary>
    [Theory]
    [InlineData(0, 0)]
    [InlineData(-30, 30)]
    public void A_probe_sees_what_still_water_mirrors(float tilt, float mirrored)
    {
        var viewer = new SceneObject("viewer") { Tag = Camera.MainTag };
        viewer.Add<Camera>();
        (viewer.Transform.Position, viewer.Transform.Euler) = (new(1, 5, -3), new(tilt, 0, 0));
        var probe = new SceneObject("probe").Add<ProbeController>();
        Wait(0.1f);
        Assert.Equal(new Vector3(1, -5, -3), probe.Transform.Position);
        Assert.Equal(mirrored, Quaternion.Angle(probe.Transform.Rotation, Quaternion.Identity), 0.1f);
        Assert.Equal(-viewer.Transform.Forward.y, probe.Transform.Forward.y, 0.001f);
    }
}
