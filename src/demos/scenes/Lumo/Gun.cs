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
        if (dx != 0 || dy != 0)
            sprite.Transform.LocalEuler = new(0, 0, MathF.Atan2(-dx, dy) * 180 / MathF.PI);
    }

    public void SetColor(Color color) => sprite.Color = nameText.Color = color;
    public Color GetColor() => sprite.Color;
    public float Distance(Gun other) => (Transform.LocalPosition - other.Transform.LocalPosition).Length;

    private void Refresh() => nameText.Text = $"{hp}\n{id}";
}
