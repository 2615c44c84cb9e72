/*
 * Shows a number as a row of pictures: setting Value lights the first ones and darkens the rest.
 */
namespace K7.BattleGUI;

/// <summary>Counts by lighting one picture after the other.</summary>
public sealed class EnergyBar : Component
{
    public List<Image> m_Points = null!;
    public Sprite m_On = null!;
    public Sprite m_Off = null!;

    [NotAuthored]
    public float Value
    {
        get;
        set
        {
            field = value;
            // The cast drops the fraction, so 2.9 lights two points.
            for (var i = 0; i < m_Points.Count; i++)
                m_Points[i].Sprite = i < (int)value ? m_On : m_Off;
        }
    }
}
