using System.Globalization;
using NCalc;

namespace Zentro;

/// <summary>
/// Shows objects or enables buttons only while an expression is true. The expression's arguments are values from
/// <see cref="ReferenceValues"/>.
/// </summary>
public sealed class ObjectMask : BaseBehaviour, IUIRefresh
{
    public enum ComparisonAction { MakeActive, UnlockButton }

    public sealed class Arg
    {
        /// <summary>The argument's name in the expression.</summary>
        public string name = "";

        public string reference = "";

        /// <summary>The argument's value, or 0 if it isn't a number.</summary>
        public double value =>
            double.TryParse($"{ReferenceValues.Get(reference)}", CultureInfo.InvariantCulture, out var number) ? number : 0;
    }

    public bool allChild = true;
    public List<SceneObject> targets = [];
    public ComparisonAction action;
    public List<Arg> arguments = [];
    public string expression = "A == B";

    public bool visible => Object.ActiveInHierarchy;

    public void Refresh()
    {
        if (!Enabled)
            return;

        var condition = Holds();
        foreach (var child in allChild ? Transform.Children : [])
            Action(child.Object, condition);
        foreach (var target in targets)
            Action(target, condition);
    }

    public void Action(SceneObject target, bool condition)
    {
        if (action == ComparisonAction.MakeActive)
            target.SetActive(condition);
        else
            target.Get<UiButton>()?.Interactable = condition;
    }

    protected override void OnEnabled() => Refresh();

    protected override void OnStart()
    {
        Refresh();
        UIRefresh.Add(this);
    }

    protected override void OnDestroyed() => UIRefresh.Remove(this);

    bool Holds()
    {
        var formula = new Expression(expression, ExpressionOptions.AllowBooleanCalculation);
        foreach (var argument in arguments)
            formula.Parameters[argument.name] = argument.value;
        return Convert.ToDouble(formula.Evaluate(), CultureInfo.InvariantCulture) == 1;
    }
}
