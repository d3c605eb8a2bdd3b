{
	"type":"LevelScriptOrdered", "order":"5", "world":"Pearl Isles", "id":"isles5", "name":"Urchin Reef", "local":"1",
	"stars":{"type":"LevelStars", "1":"150", "2":"350", "3":"550"},
	"colorSettings":{"type":"ZMatchThree.Core.FixedSizeColorSettings", "count":"4"},
	"extensions":{{"type":"ContentInfo", "ID":"Moves", "count":"25"}},
	"nodes":{
		{"type":"ZMatchThree.Core.LevelStartNode", "ID":"0"},
		{
			"type":"ZMatchThree.Core.BuildLevelNode", "ID":"1",
			"level":{
				"type":"ZMatchThree.Core.Level", "size":"6x6", "gamePlay":"LocalSwap", "physic":"Straight", "seed":"505",
				"slots":{
					"$cells":{
						"rows":{
							".^ .^ .^ .^ .^ .^",
							".  .  L  .  .  . ",
							".  .  .  L  .  . ",
							"V  .  .  .  .  V ",
							"V  V  .  .  .  V ",
							"V  V  .T .T .  V "
						},
						".":{"ID":"Chip"},
						"^":{"ID":"ChipGenerator"},
						"L":{"ID":"Ladybird"},
						"V":{"ID":"Virus"},
						"T":{"ID":"Target"}
					}
				},
				"extensions":{
					{"type":"ContentInfo", "ID":"ContentGoal", "colall":"1", "id":"Virus"},
					{"type":"ContentInfo", "ID":"Walls", "orientationKeys":{"5x0", "5x1", "5x2"}, "orientationValues":{"2", "2", "2"}},
					{"type":"ContentInfo", "ID":"AllFieldBoosters"}
				}
			}
		},
		{"type":"ZMatchThree.Core.LevelCompleteNode", "ID":"2", "bonus":"RocketBonus", "completeType":"0"}
	},
	"connections":{"(0, 0)-(1, 0)", "(1, 1)-(2, 0)"}
}
