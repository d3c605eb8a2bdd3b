namespace Pelagon.TesterGUI;

/// <summary>A component of the game with a number that testers can change.</summary>
public interface ICustomParameter : IInScene
{
    string ParameterName { get; }
    float Value { get; set; }

    /// <summary>The lowest and the highest value.</summary>
    Vector2 Range { get; }
}

/// <summary>The panel with a slider for each ICustomParameter component in the scene. It isn't shown if there are none.</summary>
public sealed class CustomParameters : ITesterGUIFoldout
{
    public string Name => "Custom Params";

    public void FillContent(IElementFactory factory)
    {
        foreach (var parameter in Scene.FindAll<ICustomParameter>())
        {
            factory.AddLabel($"[{parameter.Object.Name}] {parameter.ParameterName}");
            factory.Add(factory.GetSlider("", parameter.Range.X, parameter.Range.Y, parameter.Value))
                .Changed.Add(value => parameter.Value = value);
        }
    }
}
