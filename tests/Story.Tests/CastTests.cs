/*
 * Checks how the manager replaces the cast of a film, how a camera frames one of the cast and how
 * the player takes one over. Each test works on a fresh Stage, with a main camera whose
 * CameraBrain follows the camera that the story chooses.
 */
using ZiruZudidu;

namespace Story.Tests;

/// <summary>The cast of films, and the cameras that look at it.</summary>
public sealed class CastTests : IDisposable
{
    private readonly Stage stage = new();
    private readonly CameraBrain brain = new SceneObject("camera") { Tag = Camera.MainTag }.Add<Camera>().Owner.Add<CameraBrain>();

    public void Dispose() => stage.Dispose();

    [Fact]
    public void A_new_cast_takes_the_place_of_the_one_before()
    {
        var manager = ZiruZudiduManager.Instance;
        // The list names the person who is there already and a boat. He isn't kept but made anew,
        // so the old object is gone after a moment.
        manager.LoadStoryConfig(new() { ShowRoles = [stage.Cast, stage.World.Assets.Get<RoleConfigAsset>("Assets/BuildSource/Story/cast/chuan.asset")!] });
        stage.Wait(0.1f);
        Assert.True(stage.Person.IsGone());
        var (person, boat) = (manager.GetRoleObject("莫折枝"), manager.GetRoleObject("船"));
        // Newcomers wait at a height of -100 until something places them.
        Assert.Equal((-100f, "莫折枝", "船"), (person.Transform.Position.y, person.Name, boat.Name));
        Assert.Equal("未找到石磐的对象，请检查是否有载入故事配置！", Assert.Throws<KeyNotFoundException>(() => manager.GetRoleObject("石磐")).Message);
    }

    [Theory]
    [InlineData(StoryNodeCameraChangeInner.CameraType.CloseShot, 0, 0, 2)]
    [InlineData(StoryNodeCameraChangeInner.CameraType.LongShot, 90, 10, 0)]
    public void A_camera_frames_one_of_the_cast(StoryNodeCameraChangeInner.CameraType shot, float angle, float x, float z)
    {
        // The close shot stands 2 away and the long shot 10. An angle of 0 puts the camera along
        // z, at (0, 1.6, 2), and 90 along x, at (10, 1.6, 0).
        _ = new StoryNodeCameraChangeInner { TargetRole = Stage.Role, TargetCameraType = shot, Angle = angle, changeEffect = true }.DoExecute(new());
        stage.Wait(0.1f);
        Assert.True((brain.Transform.Position - new Vector3(x, 1.6f, z)).Length < 0.01f, $"{brain.Transform.Position}");
        // The camera looks at a point 1.6 above his place; a dot product near 1 means that the two
        // directions agree.
        Assert.True(Vector3.Dot(brain.Transform.Forward, (new Vector3(0, 1.6f, 0) - brain.Transform.Position).Normalized) > 0.999f);
    }

    [Fact]
    public void The_player_can_lead_one_of_them()
    {
        var manager = ZiruZudiduManager.Instance;
        stage.Place.Transform.Position = new(0, 0, 50);
        stage.Person.Get<CharacterController>()!.Enabled = false;
        manager.SetPlayer("莫折枝");
        Assert.Equal("Player", stage.Person.Tag);
        stage.World.Input.Post(new(InputKind.KeyDown) { Key = Key.W });
        stage.Wait(1);
        // Height is left out, so that only walking counts and not a fall.
        Assert.True((stage.Person.Transform.Position with { y = 0 }).Length > 2, $"{stage.Person.Transform.Position}");
        manager.UnSetPlayer("莫折枝");
        var place = stage.Person.Transform.Position;
        stage.Wait(0.5f);
        // The key was never released, so his standing still shows that he no longer listens to the
        // player.
        Assert.Equal(("Untagged", place), (stage.Person.Tag, stage.Person.Transform.Position));
        Assert.Throws<KeyNotFoundException>(() => manager.SetPlayer("石磐"));
    }
}
