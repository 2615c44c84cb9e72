using System.Globalization;

namespace Texts;

/// <summary>Reads numbers as people write them, whatever their country.</summary>
public static class Numbers
{
    public static bool TryReal(TextValue? value, out double number)
    {
        number = 0;
        return value is TextScalar { Value: var text } && double.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out number);
    }

    /// <summary>One number or a list of them; null when it is anything else.</summary>
    public static float[]? Of(TextValue value)
    {
        if (TryReal(value, out var single))
            return [(float)single];
        if (value is not TextList list)
            return null;
        var numbers = new float[list.Items.Count];
        for (var i = 0; i < numbers.Length; i++)
        {
            if (!TryReal(list.Items[i], out var number))
                return null;
            numbers[i] = (float)number;
        }
        return numbers;
    }
}
