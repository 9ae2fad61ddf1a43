namespace Borvane.Engine;

/// <summary>Checks that the nodes of behaviour trees only read variables that another node saves or the agent has.</summary>
public sealed class BehaviourTreeCheck : IContentCheck
{
    public void Check(AssetStore assets, ContentReport report)
    {
        foreach (var tree in assets.All<BehaviourTree>())
        {
            var named = assets.ValuesOf(tree)
                .Where(found => found.Value is Parameter { Variable: not null })
                .Select(found => (found.Path, Parameter: (Parameter)found.Value!))
                .ToList();
            var known = named.Where(found => IsOutput(found.Parameter)).Select(found => (Name: found.Parameter.Variable!, Type: found.Parameter.ValueType))
                .Concat(tree.AgentType.GetProperties().Select(property => (property.Name, Type: property.PropertyType)))
                .ToList();
            foreach (var (path, parameter) in named)
            {
                var types = known.Where(variable => variable.Name == parameter.Variable).Select(variable => variable.Type).Distinct().ToList();
                if (types.Count == 0)
                {
                    var advice = NearMiss.Suggest(parameter.Variable!, known.Select(variable => variable.Name), "correct the name");
                    report.Error(tree, path, $"reads '${parameter.Variable}', which no node saves and no {tree.AgentType.Name} has{advice}");
                }
                else if (types.Find(type => !Fits(type, parameter.ValueType)) is { } wrong)
                {
                    report.Error(tree, path, $"needs {parameter.ValueType.Name}, but '${parameter.Variable}' is {wrong.Name}");
                }
            }
        }
    }

    private static bool IsOutput(Parameter parameter) => parameter.GetType().GetGenericTypeDefinition() == typeof(Output<>);

    /// <summary>Value types have to match exactly, as they are not stored boxed.</summary>
    private static bool Fits(Type given, Type wanted) => given == wanted || (!given.IsValueType && given.IsAssignableTo(wanted));
}
