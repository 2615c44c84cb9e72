/*
 * Shows players and bullets on the field. A Gun shows what it is told: the scene and the room's
 * messages set its place, turn, health and colour. A Bullet, once Set, flies by itself in OnUpdate
 * until it explodes or leaves the field, and in both cases tells its maker through the callback,
 * so that it is no longer listed.
 */
using KXFrameWork.Demo.Lumo.SharedData;

namespace KXFrameWork.Demo.Lumo.Client;

/// <summary>A player on the field.</summary>
public sealed class Gun : Engine.Component
{
    public Label nameText = null!;
    public Image sprite = null!;

    [NotAuthored] public int killed;
    [NotAuthored] public int dead;

    private string id = "";
    private int hp;

    public void SetName(string name)
    {
        id = name;
        Refresh();
    }

    public void SetHp(int value)
    {
        hp = value;
        Refresh();
    }

    public void SetPosition(float x, float y) => Transform.LocalPosition = new(x, y, 0);

    /// <summary>Who stands still looks where he looked before.</summary>
    public void SetRotation(float dx, float dy)
    {
        // A step of (0, 1) gives 0 degrees and (1, 0) gives -90, so the picture has to face along
        // positive y when it is not turned.
        if (dx != 0 || dy != 0)
            sprite.Transform.LocalEuler = new(0, 0, MathF.Atan2(-dx, dy) * 180 / MathF.PI);
    }

    public void SetColor(Color color) => sprite.Color = nameText.Color = color;
    public Color GetColor() => sprite.Color;
    public float Distance(Gun other) => (Transform.LocalPosition - other.Transform.LocalPosition).Length;

    private void Refresh() => nameText.Text = $"{hp}\n{id}";
}

public sealed class Bullet : Engine.Component
{
    private const float ExplosionSeconds = 0.5f;

    public Sprite explodeSprite = null!;
    public Image sprite = null!;

    private Vector2 direction;
    private Action<int>? removeCallback;
    private int id;

    [NotAuthored] public bool Active { get; private set; }

    public void Set(float dx, float dy, float x, float y, Action<int> removed, int number)
    {
        Transform.LocalPosition = new(x, y, 0);
        // A way of almost no length cannot be normalized sensibly, so such a bullet gets no speed
        // and stays where it is.
        var way = new Vector2(dx, dy);
        (direction, removeCallback, id, Active) = (way.Length > 0.00001f ? way.Normalized * ConstSettings.BulletSpeed : default, removed, number, true);
    }

    public void SetColor(Color color) => sprite.Color = color;

    public void Explord()
    {
        // Stops the flight in OnUpdate while the explosion grows.
        Active = false;
        (sprite.Color, sprite.Sprite) = (Color.White, explodeSprite);
        // Taken off the list at once, though the object lives on for half a second; a second hit
        // with this number finds nothing to explode.
        removeCallback?.Invoke(id);
        _ = Transform.ScaleTo(2, ExplosionSeconds).Then(Owner.Destroy);
    }

    protected override void OnUpdate()
    {
        if (!Active)
            return;
        // The speed is a distance per update, not per second.
        var place = Transform.LocalPosition += new Vector3(direction.x, direction.y, 0);
        if (place.x is >= ConstSettings.MinX and <= ConstSettings.MaxX && place.y is >= ConstSettings.MinY and <= ConstSettings.MaxY)
            return;
        removeCallback?.Invoke(id);
        Owner.Destroy();
    }
}
