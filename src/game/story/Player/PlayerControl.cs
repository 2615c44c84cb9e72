namespace Scripts.GameMap;

/// <summary>
/// Lets the player lead somebody: by keys, by the stick on the screen, or to a place that was tapped. Drags turn the view, the wheel
/// brings it nearer.
/// </summary>
public abstract class PlayerControl : Component
{
    private const string Speed = "Speed";
    private const float Least = 0.00001f, FallSpeed = -9.8f, NotchesToAxis = 0.1f;

    private CharacterController? _player;
    private Animator? _animator;
    private float _lastTouchDirX, _lastTouchDirY;
    private MapPath? path;

    public Joystick? variableJoystick;
    public Joystick? dirVariableJoystick;

    /// <summary>The cameras' base, which drags turn.</summary>
    public Transform? playerContainer;
    public VirtualCamera? virtualCamera;
    public float minVirtualCameraYOffset = -5;
    public float maxVirtualCameraYOffset = 5;
    public float virtualCameraYOffsetSensity = 500;

    // How far behind the player the view may be, and how near.

    public float minVirtualCameraZOffset = float.NegativeInfinity;
    public float maxVirtualCameraZOffset = 30;
    public TouchPad? touchPad;
    public float touchSensity = 25;

    /// <summary>Units per second. On the game's maps Prefabs/Map/SceneLoader.prefab says how many.</summary>
    public float speed = 4;

    /// <summary>Whether the player may lead.</summary>
    [NotAuthored]
    public bool Controlable { get; set; } = true;

    private EventTriggerPanelUI? EventPanel => Scenes.Only<EventTriggerPanelUI>(includeInactive: true);

    /// <summary>From now on the player leads him.</summary>
    protected void Lead(SceneObject who)
    {
        path = null;
        (_player, _animator) = (who.Get<CharacterController>(), who.Get<Animator>());
        who.GetOrAdd<K7SceneObject>();
        virtualCamera?.LookAt = who.Transform;
        Controlable = true;
    }

    /// <summary>He leads nobody.</summary>
    protected void LetGo()
    {
        Controlable = false;
        path = null;
        virtualCamera?.LookAt = null;
        _player = null;
    }

    /// <summary>A plain switch: the last call counts. What could be started here is offered anew afterwards.</summary>
    public void SetControlable(bool val)
    {
        Controlable = val;
        if (!val)
        {
            path = null;
            _animator.Alive()?.SetFloat(Speed, 0);
            variableJoystick?.Reset();
            dirVariableJoystick?.Reset();
        }
        EventPanel?.RemoveAll();
        ShowControls(val);
        touchPad?.Owner.Active = val;
    }

    /// <summary>Goes there, around what is in the way.</summary>
    public void WalkTo(Vector3 place)
    {
        if (Controlable && _player.Alive() is { } player)
            path = MapPath.Find(player, place);
    }

    protected override void OnStart()
    {
        touchPad?.Tapped += GoTo;
        if (OperatingSystem.IsAndroid() || OperatingSystem.IsIOS())
            return;
        // Under a finger the stick has a backdrop; beside keys it takes no more room than its knob, so that taps reach what lies there.
        variableJoystick?.Owner.Find("Background")?.Active = false;
        if (variableJoystick?.Knob is { } knob)
            variableJoystick.Rect.Size = knob.Size;
    }

    protected override void OnUpdate()
    {
        if (!Controlable || _player.IsGone())
            return;
        MoveView();
        // A script may talk to the player without taking the control away.
        var isTold = Scenes.Only<DialogPanelUI>() is { dialogPanel.Active: true };
        ShowControls(!isTold);
        var way = isTold ? default : Steer();
        if (way.LengthSquared >= 1e-10f)
            _player.Transform.Rotation = Quaternion.LookRotation(way);
        _player.Move(new Vector3(way.x, _player.IsGrounded ? 0 : FallSpeed, way.z) * Time.Delta);
        _animator.Alive()?.SetFloat(Speed, (_player.Velocity with { y = 0 }).Length);
    }

    private void ShowControls(bool areShown)
    {
        EventPanel?.SetPanelActive(areShown);
        variableJoystick?.Owner.Active = areShown;
    }

    /// <summary>To what somebody points at: something that can be used, or else the ground.</summary>
    private void GoTo(Vector2 position)
    {
        if (!Controlable || _player.Alive() is not { } player || Camera.Main is not { } camera)
            return;
        var ray = camera.RayAt(position);
        if (Pointed(camera, ray) is { } thing)
            path = MapPath.Find(player, thing);
        else if (ray.HitsLevel(0, out var ground))
            WalkTo(ground);
    }

    /// <summary>What counts is the picture, of which a collider is only the foot; but not one that he looks through.</summary>
    private Collider? Pointed(Camera camera, Ray ray) =>
        Scenes.All<SampleGameEvent>()
            .Where(one => one.IsActive && one.m_TriggerType == SampleGameEventTriggerType.Clicked
                && one.Owner.AllBelow<Drawable>().Exists(picture => picture is not IColored { Color.a: < 1 } && picture.IsAt(camera, ray)))
            .MinBy(one => camera.DepthOf(one.Transform.Position))?.Get<Collider>()
        ?? (World.System<Physics>().Cast(ray, 200, out var hit, "GameEvent") ? hit.Collider : null);

    private void MoveView()
    {
        var drag = touchPad?.TouchDir ?? default;
        if (drag.x != 0 && MathF.Abs(drag.x - _lastTouchDirX) > Least && playerContainer is not null)
            playerContainer.Rotation *= Quaternion.AngleAxis(MathF.Min(drag.x, 0.1f) * 6 / touchSensity, Vector3.Up);
        if (virtualCamera is not null)
        {
            var offset = virtualCamera.FollowOffset;
            if (drag.y != 0 && MathF.Abs(drag.y - _lastTouchDirY) > Least)
                offset.y = Math.Clamp(offset.y - drag.y / virtualCameraYOffsetSensity, minVirtualCameraYOffset, maxVirtualCameraYOffset);
            if (Input.Wheel.y != 0)
                offset.z = Math.Clamp(offset.z + Input.Wheel.y * NotchesToAxis * 5, minVirtualCameraZOffset, maxVirtualCameraZOffset);
            virtualCamera.FollowOffset = offset;
        }
        (_lastTouchDirX, _lastTouchDirY) = (drag.x, drag.y);
    }

    /// <summary>Where to, in units per second. Keys and stick stop a walk to a place.</summary>
    private Vector3 Steer()
    {
        var push = Input.Direction + (variableJoystick?.Direction ?? default);
        if (push != default && Camera.Main?.Transform is { } camera)
        {
            path = null;
            var way = camera.Forward * push.y + camera.Right * push.x;
            return way.Length > Least ? new Vector3(way.x, 0, way.z) * (speed / way.Length) : default;
        }
        return path?.Next(_player!, speed) ?? default;
    }
}

/// <summary>Lets the player lead whomever the map, or a film, says.</summary>
public sealed class K7PlayerInputControl : PlayerControl, ISetPlayer
{
    private CharacterController? body;

    public void SetPlayer(K7ScenePlayer? player)
    {
        if (player is null)
            return;
        body = player.Owner.GetOrAdd<CharacterController>();
        body.Enabled = true;
        Lead(player.Owner);
        // Anew, so that it comes before the other cameras.
        virtualCamera?.Enabled = false;
        virtualCamera?.Enabled = true;
    }

    public void UnsetPlayer()
    {
        LetGo();
        virtualCamera?.Enabled = false;
        body.Alive()?.Enabled = false;
        body = null;
    }
}

/// <summary>The part of the screen that turns the view while it is dragged. A tap points at a place of the map.</summary>
public sealed class TouchPad : CanvasComponent, IDragHandler, IClickHandler
{
    /// <summary>The last movement of the drag, as part of the screen; nothing once it has ended.</summary>
    public Vector2 TouchDir { get; private set; }

    /// <summary>In pixels from the bottom left of the window.</summary>
    public event Action<Vector2>? Tapped;

    void IDragHandler.OnDrag(PointerEvent e) => TouchDir = new(e.Delta.x / World.Screen.Width, e.Delta.y / World.Screen.Height);
    void IDragHandler.OnEndDrag(PointerEvent e) => TouchDir = default;
    void IClickHandler.OnClick(PointerEvent e) => Tapped?.Invoke(e.Position);

    protected override void OnDisabled()
    {
        base.OnDisabled();
        TouchDir = default;
    }
}
