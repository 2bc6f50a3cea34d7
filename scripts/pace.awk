# Summarises the output of `pace`, with one file for each player. The first `stayers` have played longest.

# Adds a value to a figure's list, which stays in ascending order.
function add(figure, value,    i) {
    for (i = ++count[figure]; i > 1 && values[figure, i - 1] > value; --i) values[figure, i] = values[figure, i - 1]
    values[figure, i] = value
}
function median(figure) {
    return (values[figure, int((count[figure] + 1) / 2)] + values[figure, int(count[figure] / 2) + 1]) / 2
}
function show(value) { return value >= never ? "never" : sprintf("%.3g", value) }
function range(figure) { return show(values[figure, 1]) " to " show(values[figure, count[figure]]) }
function meets(goal, value) { return value >= least[goal] && value <= most[goal] }

BEGIN { never = 999 }
FNR == 1 { ++player }

# Lines like: day   2  Normal 4-3  mission 35  power 2A  opens: tab_camp companions
$1 == "day" && player <= stayers {
    places[$2] = places[$2] sprintf("  %-15s", $3 " " $4)
    days = $2
    for (i = 10; i <= NF; ++i) {
        if (!count[$i]) features[++featureCount] = $i
        add($i, $2 + 0)
    }
}

# Lines like: unseen UpgradeCharacter
$1 == "unseen" && !unseen[$2]++ { unseenLessons[++unseenCount] = $2 }

# Lines like: goal | minutes to round 2 | 26.80 | 25 | 60 |
$1 == "goal" {
    split($0, fields, / *\| */)
    goal = fields[2]
    if (!count[goal]) goals[++goalCount] = goal
    least[goal] = fields[4] + 0
    most[goal] = fields[5] + 0
    add(goal, fields[3] + 0)
    met[goal] += meets(goal, fields[3] + 0)
}

END {
    print "Where they stand at the end of a day"
    for (day = 1; day <= days; ++day) if (day <= 7 || day % 10 == 0) printf "%5d%s\n", day, places[day]

    print "\nThe day on which things open (median, and range where they differ)"
    for (i = 1; i <= featureCount; ++i) {
        feature = features[i]
        while (count[feature] < stayers) add(feature, never)
        spread = values[feature, 1] == values[feature, stayers] ? "" : " (" range(feature) ")"
        opened[median(feature)] = opened[median(feature)] " " feature spread
    }
    for (day = 1; day <= never; ++day) if (day in opened) printf "%5s %s\n", show(day), opened[day]

    print "\nLessons that passed without a word, and for how many players"
    for (i = 1; i <= unseenCount; ++i) printf "%5d %s\n", unseen[unseenLessons[i]], unseenLessons[i]

    row = "%-55s %-11s %-7s %-14s %-9s %s\n"
    printf "\n" row, "", "goal", "median", "range", "met by", ""
    for (i = 1; i <= goalCount; ++i) {
        goal = goals[i]
        isMet = meets(goal, median(goal))
        missed += !isMet
        printf row, goal, least[goal] (most[goal] >= never ? " or more" : " to " most[goal]), show(median(goal)),
               range(goal), met[goal] " of " count[goal], isMet ? "" : "MISSED"
    }
    exit (missed > 0)
}
