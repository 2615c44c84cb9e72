using System.Globalization;

namespace RV58.Server.Shared.RpgSystem;

/// <summary>The parameters of a level as numbers, texts and answers. They are kept as texts.</summary>
/// <param name="prefix">Nobody has one.</param>
public sealed class RpgDomainParas(Func<SaveableStrDictionary> flags, string prefix)
{
    public string Prefix { get; } = prefix;

    public SaveableStrDictionary All => flags();

    public bool Contains(string key) => flags().ContainsKey(key);

    public string GetString(string key) => flags().ValueOr(key, "");
    public void SetString(string key, string value) => flags()[key] = value;

    // 0 or false when there is no such parameter.

    public int GetInt(string key) => Contains(key) ? int.Parse(GetString(key), CultureInfo.InvariantCulture) : 0;
    public float GetFloat(string key) => Contains(key) ? float.Parse(GetString(key), CultureInfo.InvariantCulture) : 0;
    public double GetDouble(string key) => Contains(key) ? double.Parse(GetString(key), CultureInfo.InvariantCulture) : 0;
    public bool GetBool(string key) => Contains(key) && bool.Parse(GetString(key));

    public void SetInt(string key, int value) => SetString(key, value.ToString(CultureInfo.InvariantCulture));
    public void SetFloat(string key, float value) => SetString(key, value.ToString(CultureInfo.InvariantCulture));
    public void SetDouble(string key, double value) => SetString(key, value.ToString(CultureInfo.InvariantCulture));
    public void SetBool(string key, bool value) => SetString(key, value ? "True" : "False");

    /// <summary>Safe against others who do the same.</summary>
    public void IncreaseDouble(string key, double delta)
    {
        var all = flags();
        lock (all)
            SetDouble(key, GetDouble(key) + delta);
    }
}
